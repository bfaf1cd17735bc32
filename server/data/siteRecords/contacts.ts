/** Types of emergencies. The last one has no contact yet. */
export const contactTypes = [
  { id: 1, name: '消防' },
  { id: 2, name: '医疗' },
  { id: 3, name: '用电' },
  { id: 4, name: '防汛' },
];

type Seed = [typeId: number, userName: string, companyName: string, job: string, phone: string];

const ofProject: Seed[] = [
  [1, '赵工', '建工一公司', '安全员', '010-12345678'],
  [1, '钱监', '监理公司', '监理工程师', '13800000052'],
  [1, '何平', '物业公司', '值班员', ''],
  [2, '孙医生', '滨江医院', '急诊', '010-87654321'],
  [3, '李工', '建工一公司', '项目经理', '13800000041'],
];

const ofEnterprise: Seed[] = [
  [1, '周总', '示例建设集团', '安全总监', '010-11112222'],
  [2, '陈医生', '示例建设集团', '医务室', '010-33334444'],
];

/**
 * Ids count from 1 within each list, so a project contact and an enterprise contact can have the
 * same id. Only the list and the id together identify one.
 */
const contactsOf = (seeds: Seed[]) =>
  seeds.map(([typeId, userName, companyName, job, phone], index) => ({
    id: index + 1,
    typeId,
    userName,
    companyName,
    job,
    phone,
  }));

/**
 * Both lists are built once, when the module loads, and share the types above through typeId.
 */
export const contacts = { project: contactsOf(ofProject), enterprise: contactsOf(ofEnterprise) };
