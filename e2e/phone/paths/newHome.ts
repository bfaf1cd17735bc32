import { demoPassword } from '../../../server/data/accounts';
import { person } from '../person';

/** The next user of the phone belongs to a tenant with the newer home page, and works in one of its projects. */
export const newHome = async () => {
  await person.type('请输入账户名', 'lina');
  await person.type('请输入密码', demoPassword);
  await person.press('登 录');
  await person.sees('Hi，李娜');
  await person.tap('工作台');
  await person.press('新城建设');
  await person.tap('项目应用');
  await person.press('湖畔学校');
  await person.press('质量检查');
  await person.sees('质检问题');
  await person.goBack();
  await person.logOut();
};
