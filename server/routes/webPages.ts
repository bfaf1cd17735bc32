/*
 * Renders the small web pages that the client embeds, and tells the client their addresses. The
 * client asks for a page by module code and gets an address whose query carries the node and the
 * member. The page handlers then read these values from the query, select records from the shared
 * state and build the HTML as text. Since page inserts its body unchanged, each handler must
 * escape the data that it puts there.
 */
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Context } from '../context';
import { modules } from '../data/features';
import { measurementBills } from '../data/measurement/measurementBills';
import { organisations } from '../data/organisations';
import { projects } from '../data/projects';
import { need } from '../recordLists';
import { Refusal } from '../refusal';
import { get, html } from '../router';
import { tasks } from '../tasks/seeds';
import { waitsFor } from '../tasks/workflow';
import { qualityService } from './bills/quality';
import { safetyService } from './bills/safety';
import { patrolService } from './patrols';

/**
 * Replaces the five special signs by numeric references, for example < by &#60;. Quotes are
 * included, so the result also fits into quoted attributes.
 */
export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * Escapes the title, which appears twice, but not the body, since that contains the markup of the
 * caller.
 */
export const page = (title: string, body: string) =>
  html(`<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><title>${escapeHtml(title)}</title>
<style>body{font:16px/1.6 system-ui,sans-serif;margin:0;padding:16px;color:#333;background:#f8f8f8}
section,button{background:#fff;border-radius:8px;padding:12px 16px;margin-bottom:12px}h1{font-size:18px}
button{display:block;width:100%;border:0;font:inherit;color:inherit;text-align:left}
form button{width:auto;margin-top:12px;background:#0168f6;color:#fff}input{font:inherit;padding:8px}</style>
<h1>${escapeHtml(title)}</h1>${body}`);

/** The projects of an organisation. A project contains itself. */
const projectsOf = (context: Context, orgId: string) =>
  context.state.of(projects).filter((one) => !one.isClosed && [one.id, one.parentDeptId].includes(orgId));

/**
 * The result is already escaped, and callers must not escape it again. An unknown organisation is
 * shown by its ID, which is why the fallback is escaped too: it comes from the query.
 */
const nameOf = (context: Context, orgId: string) =>
  escapeHtml(context.state.of(organisations).find(({ id }) => id === orgId)?.name ?? `组织 ${orgId}`);

const portalPage = (context: Context) => {
  const orgId = context.query('orgId');
  // An array rather than joined text, because its length is also the number of projects in the
  // heading.
  const names = projectsOf(context, orgId).map(({ name }) => `<section>${escapeHtml(name)}</section>`);
  return page('企业门户', `<section>${nameOf(context, orgId)}：在建项目 ${names.length} 个</section>${names.join('')}`);
};

const todoPage = (context: Context) => {
  // Both IDs come from the query, where thirdPage has put them. A missing or unknown member simply
  // leads to the note that nothing is pending.
  const list = context.state
    .of(tasks)
    .filter((one) => one.projectId === context.query('nodeId') && waitsFor(one, context.query('memberId')));
  // The ID of the task is the value of the button, which the script reads on a click. An empty
  // list joins to an empty text, so the note takes its place.
  const rows =
    list.map(({ id, subject }) => `<button value="${id}">${escapeHtml(subject)}</button>`).join('') ||
    '<section>暂无待办</section>';
  // `openMessage` opens the task. The client calls `onRefreshPageCallback` when the page becomes visible again.
  const script = `function onRefreshPageCallback(){location.reload()}
onclick=({target})=>target.value&&callMessage('openMessage',{mobile:{type:'TaskApprovalDetailPage',item:{id:target.value}}})`;
  // The script follows the rows unescaped, as it must run. It reacts only to elements with a
  // value, so clicks beside the buttons do nothing.
  return page('待办任务', `${rows}<script>${script}</script>`);
};

/** The share of measurements in a project that were within tolerance at the first attempt. */
const measuredPage = (context: Context) => {
  // Bills that are only staged are left out, and the items of all others are joined into one list,
  // so that the same item is counted across bills.
  const measured = context.state
    .of(measurementBills)
    .filter(({ projectId, qcState }) => projectId === context.query('nodeId') && qcState !== 'staged')
    .flatMap(({ items }) => items);
  // The set keeps each name once, in the order of its first appearance.
  const rows = [...new Set(measured.map(({ itemName = '' }) => itemName))].map((name) => {
    const own = measured.filter(({ itemName }) => itemName === name);
    const good = own.filter(({ isOk }) => isOk).length;
    return `<section>${escapeHtml(name)}：实测 ${own.length} 次，首次合格 ${good} 次</section>`;
  });
  return page('实测数据', rows.join('') || '<section>暂无数据</section>');
};

/** The results of this week's inspections in an organisation's projects, and how many problems are still open. */
function findings(context: Context, orgId: string): string {
  // Closed projects are already left out here, so their bills count neither as recent nor as open.
  const projectIds = projectsOf(context, orgId).map(({ id }) => id);
  const monday = new Date();
  // Midnight in the time zone of the server, so that bills from early Monday are included.
  monday.setHours(0, 0, 0, 0);
  // getDay starts with 0 on Sunday; the shift makes Monday 0. On a Wednesday (3 + 6) % 7 = 2 days
  // are subtracted, on a Sunday 6, so that Sunday still belongs to the week that ends with it.
  monday.setDate(monday.getDate() - ((monday.getDay() + 6) % 7));
  // The keys are the shown names, fixed in the code, and therefore are not escaped below.
  return Object.entries({ 质量检查: qualityService, 安全检查: safetyService, 公司巡检: patrolService })
    .map(([name, service]) => {
      const bills = context.state
        .of(service.bills)
        .filter(({ projectId, qcState }) => projectIds.includes(projectId) && qcState !== 'staged');
      // A bill without a commit time counts as time 0 and thus never as one of this week.
      const recent = bills.filter(({ commitTime = 0 }) => commitTime >= monday.getTime()).length;
      // Not limited to this week: a problem from last month stays in this number until it is
      // rectified.
      const open = bills.filter(({ qcState }) => qcState === 'unrectified').length;
      return `<section>${name}：本周 ${recent} 次，待整改 ${open} 项</section>`;
    })
    .join('');
}

const boardPage = (context: Context) => page('巡检看板', findings(context, context.query('nodeId')));

const dashboardPage = (context: Context) => {
  const orgId = context.query('orgId');
  // The board page shows the same findings; here the name of the organisation comes first.
  return page('经营看板', `<section>${nameOf(context, orgId)}</section>${findings(context, orgId)}`);
};

/** A task, for users who open it from the record to which it belongs. */
const taskPage = (context: Context) => {
  // An unknown task is left to need, so the lines below can rely on a task.
  const { subject, startorName, steps } = need(context.state.of(tasks), context.query('taskId'));
  // One section per step, in the order of the task. A step without processor names shows an empty
  // text after the colon.
  const rows = steps.map(
    (step) => `<section>${escapeHtml(step.subject)}：${escapeHtml(step.processorNames ?? '')}</section>`,
  );
  // The subject is passed unescaped, because page escapes its title itself; escaping it here would
  // show the references as text.
  return page(subject, `<section>发起人：${escapeHtml(startorName)}</section>${rows.join('')}`);
};

/** Addresses of web modules, by business code. */
const addresses: Record<string, string> = {
  DEMO_BOARD: '/h5/board.html',
  DEMO_MEASURED: '/h5/measured.html',
  DEMO_TODO: '/h5/todo.html',
  Tellan_Task_Detail_Module: '/h5/task.html',
  DEMO_BRIDGE: '/app-m/apiDemo.html',
  homeConcealedWorkList: '/h5/concealedWork.html',
  homeAddConcealedAcceptance: '/h5/newConcealedWork.html',
};

function thirdPage(context: Context) {
  const code = context.param('code');
  // A known module is translated into its business code. A code that is not in the list is used as
  // it is, so a business code such as DEMO_TODO can also be asked for directly.
  const businessCode = modules.find((one) => one.code === code)?.extData.businessCode ?? code;
  const path = addresses[String(businessCode)];
  if (!path) throw new Refusal(404, '未找到对应页面');
  // Encodes the values for the address. The member is taken from the context and not from the
  // request's query.
  const where = new URLSearchParams({
    nodeType: context.query('nodeType'),
    nodeId: context.query('nodeId'),
    memberId: context.member.id,
  });
  // A full address with the origin of the request, so it leads back to the host that the client
  // has reached.
  return { url: `${context.request.origin}${path}?${where}` };
}

/**
 * Constant markup without data from outside, so it is passed to page as it is.
 */
const concealedWork = '<section>3层钢筋隐蔽，已验收</section><section>2层防水附加层，已验收</section>';
const newConcealedWork = '<section>此处为验收系统的填报页面，演示服务器不提供</section>';

const privacy = `<section>本演示服务器只在内存中保存您输入的内容，重新启动后全部清除。</section>
<section>登录密码和登录凭证不会写入日志。</section>`;

/** A web module that can call every function of the client and shows the replies. */
const apiDemo = async () => html(await readFile(join(__dirname, '../webModule/apiDemo.html'), 'utf8'));

/**
 * The client first calls the route for addresses; the pages themselves are open to everybody and
 * take what they need from the query.
 */
export const routes = [
  get('/app/thirdAuth/pages/:code', thirdPage),
  get('/h5/board.html', boardPage, 'everybody'),
  get('/h5/task.html', taskPage, 'everybody'),
  get('/h5/measured.html', measuredPage, 'everybody'),
  get('/h5/todo.html', todoPage, 'everybody'),
  get('/h5/concealedWork.html', () => page('隐蔽验收清单', concealedWork), 'everybody'),
  get('/h5/newConcealedWork.html', () => page('新建验收单', newConcealedWork), 'everybody'),
  get('/h5/portal.html', portalPage, 'everybody'),
  get('/h5/dashboard.html', dashboardPage, 'everybody'),
  get('/app-m/apiDemo.html', apiDemo, 'everybody'),
  get('/app-md/private.html', () => page('奎林信息保护及隐私政策', privacy), 'everybody'),
  get('/app-md/update.html', () => page('版本更新', '<section>请从应用商店安装新版本。</section>'), 'everybody'),
];
