import type { Context } from './context';
import { accounts, demoPassword } from './data/accounts';
import { type Person, people } from './data/people';
import { Refusal } from './refusal';

/** Adds a member to the tenant, who can log in with the password of the demo accounts. */
export function addPerson(context: Context, form: Partial<Person>, deptId: number): Person {
  const { tenantId } = context.member;
  const { name, phone, loginName, title = '' } = form;
  if (!name || !phone) throw new Refusal(400, `缺少必填字段：${name ? 'phone' : 'name'}`);
  const all = context.state.of(people);
  if (all.some((one) => one.phone === phone && one.tenantId === tenantId)) throw new Refusal(400, '该手机号已是成员');
  if (context.state.of(accounts).some((one) => one.username === loginName)) throw new Refusal(400, '该账号已存在');
  const userId = context.newId();
  const id = String(userId);
  if (loginName) {
    context.state.of(accounts).push({
      id,
      username: loginName,
      name,
      about: title,
      phone,
      email: `${loginName}@example.com`,
      password: demoPassword,
      members: [{ id, tenantId }],
    });
  }
  const person = { userId, tenantId, name, loginName, phone, title, deptId, qrnAccountId: id };
  all.push(person);
  return person;
}
