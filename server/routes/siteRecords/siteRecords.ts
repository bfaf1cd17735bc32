/*
 * Handles sign-ins on site, checks of workers' identity and certificates, and emergency contacts.
 * Sign-ins are stored one by one and are gathered into days only when they are read. A check is
 * tied to a worker by the complete ID card number, and the list of checks leaves that number out.
 * Workers and contacts come from fixed lists, while sign-ins and checks are kept in the state of
 * the context.
 */
import type { Context } from '../../context';
import { isOfDemo } from '../../data/projects';
import { type StaffCheck, staffChecks } from '../../data/siteRecords/checks';
import { type ClockIn, clockIns } from '../../data/siteRecords/clockIns';
import { contacts, contactTypes } from '../../data/siteRecords/contacts';
import { type Worker, workers } from '../../data/siteRecords/workers';
import { fileAddress } from '../../files';
import { grouped, need, save, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { get, post } from '../../router';
import { within } from '../../siteDays';

const target = 'Tellan_Human_Identity_Integration';

function clockIn(context: Context) {
  // Takes only these three fields from the body. The member and the time are set here, so a
  // request cannot sign in for someone else or at another time.
  const { latitude, longitude, picture } = context.body<ClockIn>('latitude', 'longitude');
  const record: ClockIn = {
    id: context.newId(),
    projectId: context.param('projectId'),
    memberId: context.member.id,
    time: Date.now(),
    latitude,
    longitude,
    ...(picture && { picture }),
  };
  return { id: save(context.state.of(clockIns), record).id };
}

/** One record for each day, with the user's first and last time. */
function ownClockIns(context: Context) {
  // The ascending order is needed below, where the first and last item of a day are taken as its
  // earliest and latest time.
  const times = context
    .ofProject(clockIns)
    .filter(({ memberId, time }) => memberId === context.member.id && within(context, time))
    .map(({ time }) => time)
    .sort((a, b) => a - b);
  // toDateString uses the time zone of the server, which therefore decides where a day ends.
  // Sign-ins at 8:00, 12:00 and 17:30 give 8:00 and 17:30; a day with a single one has no
  // lastTime.
  return grouped(times, (time) => new Date(time).toDateString()).map(([, ofDay]) => ({
    firstTime: ofDay[0],
    ...(ofDay.length > 1 && { lastTime: ofDay.at(-1) }),
  }));
}

/**
 * Only the number differs between workers: a T and the last five characters of the ID card number.
 * Months count from 0 in Date.UTC, so both dates are the first of January.
 */
const certificates = (context: Context, { idCardNum }: Worker) => [
  {
    name: '特种作业操作证',
    certNumber: `T${idCardNum.slice(-5)}`,
    releaseDate: Date.UTC(2024, 0, 1),
    validDate: Date.UTC(2030, 0, 1),
    releaseOffice: '市应急管理局',
    imageSrcList: [fileAddress(context, 'ob-1')],
  },
];

/** Finds workers by the complete ID card number or by a part of the name. */
function findWorkers(context: Context) {
  const [identification, name] = [context.query('identification'), context.query('name')];
  // Without this check two empty fields would match all workers.
  if (!identification && !name) throw new Refusal(400, '请输入姓名或身份证号！');
  // If both fields are given, both must fit. An empty name fits everyone, so the ID card number
  // then decides alone.
  return workers
    .filter((one) => (!identification || one.idCardNum === identification) && one.userName.includes(name))
    .map((one) => ({
      identification: one.idCardNum,
      name: one.userName,
      age: one.age,
      teamName: one.teamName,
      ...(one.isCertified && { photoSrc: fileAddress(context, 'ob-2') }),
      certs: one.isCertified ? certificates(context, one) : [],
    }));
}

function judge(context: Context) {
  context.mustHold(target, 'ModifyAll');
  const body = context.body<StaffCheck>('qualified', 'identification');
  // The number must belong to a known worker, whose name is then stored with the check in place of
  // one from the form.
  const worker = workers.find((one) => one.idCardNum === body.identification);
  if (!worker) throw new Refusal(400, '查无此人');
  // This is the one result that needs a description; the others may be saved without it.
  if (body.qualified === 'PERSONAL_CERTIFICATE_NOT_MATCHED' && !body.description)
    throw new Refusal(400, '认证问题描述不能为空');
  const check: StaffCheck = {
    ...body,
    id: context.newId(),
    projectId: context.param('projectId'),
    name: worker.userName,
    createTime: Date.now(),
  };
  return { id: save(context.state.of(staffChecks), check).id };
}

function checks(context: Context) {
  const qualified = context.query('qualified');
  const wanted = context
    .ofProject(staffChecks)
    .filter((one) => (!qualified || one.qualified === qualified) && within(context, one.createTime))
    .sort((a, b) => b.createTime - a.createTime);
  // The page is cut first, and its records are then copied without the number, so the stored
  // checks keep it for the details route.
  const page = toPage(context, wanted);
  // The ID card number is only sent with the details of a check.
  return { ...page, content: page.content.map(({ identification, ...rest }) => rest) };
}

/** The contacts of a project, or without a project those of the enterprise. */
function contactsOf(context: Context) {
  const deptId = context.query('deptId');
  // Contacts exist only for the projects that isOfDemo accepts. Other projects get an empty list,
  // not the contacts of the enterprise.
  if (deptId && !isOfDemo(context.project(deptId).id)) return [];
  // The query is text and typeId is compared strictly, hence the conversion. Text that is not a
  // number becomes NaN, which equals nothing, so the list is empty.
  const typeId = Number(context.query('typeId'));
  return contacts[deptId ? 'project' : 'enterprise'].filter((one) => one.typeId === typeId);
}

const signIn = '/statistic/daily/management/:projectId/signIn';
const certificate = '/safety/management/:projectId/certificate';

/**
 * The position test and the face recognition setting give fixed answers and do not look at the
 * request.
 */
export const routes = [
  post(`${signIn}/records`, clockIn),
  post(`${signIn}/testPosition`, () => true),
  get(`${signIn}/currentUser/records`, ownClockIns),
  get('/safety/:projectId/faceRecognitionSetting', () => ({ status: false })),
  get(`${certificate}/labor/system/staff`, findWorkers),
  post(`${certificate}/records`, judge),
  get(`${certificate}/records`, checks),
  get(`${certificate}/records/:id`, (context) => need(context.ofProject(staffChecks), context.param('id'))),
  get('/statistic/emergencyCommunicationTypes', () => contactTypes),
  get('/statistic/emergencyCommunicationUsers', contactsOf),
];
