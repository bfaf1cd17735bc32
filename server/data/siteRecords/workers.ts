/** A worker in the labour register. Identity checks and temperature records refer to it. */
export interface Worker {
  userId: string;
  userName: string;
  idCardNum: string;
  sex: string;
  age: number;
  teamName: string;
  isCertified: boolean;
}

type Seed = [
  userId: string,
  userName: string,
  idCardNum: string,
  sex: string,
  age: number,
  team: string,
  certified: boolean,
];

// ID card numbers that cannot belong to a real person.
const seeds: Seed[] = [
  ['8201', '周强', '000000199001010011', '男', 36, '钢筋班', true],
  ['8202', '周强', '000000198505050033', '男', 41, '木工班', false],
  ['8203', '吴敏', '000000199203030022', '女', 34, '安全组', true],
  ['8204', '郑刚', '00000019880808004X', '男', 38, '架子班', true],
];

export const workers: Worker[] = seeds.map(([userId, userName, idCardNum, sex, age, teamName, isCertified]) => ({
  userId,
  userName,
  idCardNum,
  sex,
  age,
  teamName,
  isCertified,
}));
