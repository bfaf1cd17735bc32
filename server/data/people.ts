import { accounts } from './accounts';

/** A person who can be named on a bill: a member of a tenant, with or without a demo account. */
export interface Person {
  /** The member id. */
  userId: number;
  tenantId: string;
  name: string;
  /** Without a login name, the person cannot log in. */
  loginName?: string;
  phone: string;
  title: string;
  /** Id of the department, or of the firm's own organisation. */
  deptId: number;
  qrnAccountId: string;
}

type Seed = [userId: number, tenantId: string, name: string, title: string, deptId: number];

const seeds: Seed[] = [
  [3001, '101', '张工', '项目经理', 1],
  [31, '101', '张检', '工程师', 400],
  [32, '101', '孙检', '工程师', 400],
  [41, '101', '李工', '项目经理', 200],
  [42, '101', '赵工', '技术负责人', 200],
  [61, '101', '王五', '施工员', 200],
  [51, '101', '王监', '总监', 300],
  [52, '101', '钱监', '监理工程师', 300],
  [3002, '102', '李娜', '项目经理', 10],
  [62, '102', '王五', '工程师', 10],
  [3003, '103', '陈曦', '项目经理', 20],
  [3004, '104', '周敏', '工程总监', 501],
  [3006, '104', '方晴', '营销经理', 502],
  [3005, '104', '何强', '审计', 12],
];

const phoneOf = (userId: number) => String(13_800_000_000 + userId);

export const people = (): Person[] =>
  seeds.map(([userId, tenantId, name, title, deptId]) => {
    const account = accounts().find((one) => one.members.some((member) => member.id === String(userId)));
    return {
      userId,
      tenantId,
      name,
      title,
      deptId,
      loginName: account?.username,
      phone: account?.phone ?? phoneOf(userId),
      qrnAccountId: account?.id ?? String(9000 + userId),
    };
  });
