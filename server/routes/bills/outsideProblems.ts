import type { Context } from '../../context';
import { need, removeAll } from '../../recordLists';
import { get, post } from '../../router';

/** Problems that external firms have found on a tenant's sites. State 2 is closed, 3 was converted to a bill. */
const problems = () =>
  ['卸料平台超载', '外架连墙件缺失', '塔吊限位失灵'].map((name, index) => ({ id: 800 + index, name, state: 1 }));

const changeState = (context: Context) => {
  const { id, state } = context.body<{ id: number; state: number }>('id', 'state');
  return Object.assign(need(context.state.of(problems), id), { state });
};

const root = '/safety/problemAccount/:tenantId';

export const routes = [
  get(`${root}/list`, (context) => context.state.of(problems)),
  post(`${root}/appUpdateRectificationInfo`, changeState),
  post(`${root}/appUpdateRectificationInfoById`, changeState),
  get(`${root}/delete/:id`, (context) => removeAll(context.state.of(problems), context.param('id'))),
];
