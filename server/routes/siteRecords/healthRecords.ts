/*
 * Keeps the health records of a site: temperatures, visitors, vehicles, disinfections and
 * supplies. The first four share two builders, one for list handlers and one for save handlers,
 * which receive the record list and the parts that differ. Supplies have no stored stock figure:
 * stock is the sum of signed operations, positive for incoming and negative for outgoing. A form
 * that would push a sum below zero is refused as a whole.
 */
import type { Context } from '../../context';
import {
  type Disinfection,
  disinfections,
  isFever,
  type SupplyOperation,
  supplyOperations,
  type TemperatureCheck,
  temperatureChecks,
  type Vehicle,
  type Visitor,
  vehicles,
  visitors,
} from '../../data/siteRecords/health';
import { workers } from '../../data/siteRecords/workers';
import { grouped, need, save, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { get, post } from '../../router';
import { toTime, within } from '../../siteDays';

/**
 * The fields the two builders rely on; add sets all three itself.
 */
interface Stored {
  id: number;
  projectId: string;
  updateTime: number;
}

/** A list of records, filtered by the query and sorted by the last change. */
const listOf =
  <T extends Stored>(seeds: (startedAt: number) => T[], timeOf: (record: T) => number) =>
  (context: Context) => {
    // The query holds text, so the boolean is compared as "true" or "false". A record without an
    // alert field fits neither.
    const alert = context.query('alert');
    const [placeCode, areaCode] = [context.query('placeCode'), context.query('areaCode')];
    // Partial over both record types lets one test serve all lists. A filter left empty accepts
    // every record.
    const fits = (record: Partial<TemperatureCheck & Disinfection>) =>
      (!alert || String(record.alert) === alert) &&
      (!placeCode || record.placeCode === placeCode) &&
      (!areaCode || record.areaCode === areaCode);
    // The time range applies to the time of the event that timeOf picks, while the order follows
    // updateTime.
    const wanted = context
      .ofProject(seeds)
      .filter((record) => fits(record) && within(context, timeOf(record)))
      .sort((a, b) => b.updateTime - a.updateTime);
    return toPage(context, wanted);
  };

/**
 * Returns a handler that saves one record. The function more supplies derived fields and may throw
 * to refuse the form, which works because it runs before save.
 */
const add =
  <T extends Stored>(
    seeds: (startedAt: number) => T[],
    required: (keyof T & string)[],
    more: (body: T) => Partial<T>,
  ) =>
  (context: Context) => {
    const body = context.body<T>(...required);
    const own = { id: context.newId(), projectId: context.param('projectId'), updateTime: Date.now() };
    // Later parts win: derived fields replace those sent, so an alert in the body gives way to the
    // computed one, and own protects id, project and time.
    return { id: save(context.state.of(seeds), { ...body, ...more(body), ...own }).id };
  };

/**
 * Counts characters only. The temperature and visitor forms both call it from their more step.
 */
const checkIdCard = ({ idCardNum }: { idCardNum: string }) => {
  if (idCardNum.length !== 18) throw new Refusal(400, '身份证号为18位');
};

const addCheck = add<TemperatureCheck>(
  temperatureChecks,
  ['userId', 'idCardNum', 'placeName', 'temperature'],
  (body) => {
    checkIdCard(body);
    // A check is dated at the moment it is saved, while visitors and vehicles use the date from
    // their form.
    return { alert: isFever(body.temperature), recordTime: Date.now() };
  },
);

const addVisitor = add<Visitor>(visitors, ['visitorName', 'idCardNum', 'phone', 'temperature'], (body) => {
  checkIdCard(body);
  return { alert: isFever(body.temperature), visitDate: toTime(body.visitDate) };
});

const addVehicle = add<Vehicle>(vehicles, ['plateNumber', 'driverName', 'phone'], ({ visitDate }) => ({
  visitDate: toTime(visitDate),
}));

const disinfectionTarget = 'Tellan_AntiEpidemic_DisinfectionSterilization';
/**
 * Nothing is derived here. The right to save is checked in the route, since add has no check of
 * its own.
 */
const addDisinfection = add<Disinfection>(disinfections, ['areaCode', 'location', 'disinfectType'], () => ({}));

function staff(context: Context) {
  const [userId, keyword] = [context.query('userId'), context.query('keyword')];
  // A userId takes precedence over the keyword and must match exactly. With neither, the result is
  // empty instead of the full list of workers.
  return workers
    .filter((one) => (userId ? one.userId === userId : !!keyword && one.userName.includes(keyword)))
    .map(({ userId: id, userName, idCardNum, sex }) => ({
      userId: id,
      userName,
      idCardNum,
      sex,
      biProjectId: context.param('projectId'),
    }));
}

function supplies(context: Context) {
  // Any value other than "true", or none, selects the outgoing operations. The filter compares two
  // booleans: a count of -5 gives false, which matches when isIn is false.
  const isIn = context.query('inStorage') === 'true';
  const code = context.query('supplyCode');
  const wanted = context
    .ofProject(supplyOperations)
    .filter((one) => one.operateCount > 0 === isIn && (!code || one.code === code) && within(context, one.operateTime))
    .sort((a, b) => b.id - a.id);
  return toPage(context, wanted);
}

/**
 * Adds up the operations of each code. Counts of 10, -3 and -2 give an inventory of 5 and a
 * consume of -5, so consume is zero or negative.
 */
const totalsOf = (operations: SupplyOperation[]) =>
  grouped(operations, ({ code }) => code).map(([, ofKind]) => {
    // Rounds the sum, because 0.3 − 0.1 − 0.2 is not exactly 0 in floating point.
    const sum = (list: SupplyOperation[]) =>
      Number(list.reduce((total, { operateCount }) => total + operateCount, 0).toFixed(9));
    const { code = '', name = '', unit = '' } = ofKind[0] ?? {};
    return { code, name, unit, inventory: sum(ofKind), consume: sum(ofKind.filter((one) => one.operateCount < 0)) };
  });

function stock(context: Context) {
  const code = context.query('supplyCode');
  // The end is exclusive: an operation at exactly this time is not counted. There is no start,
  // because stock needs all operations from the beginning.
  const until = context.query('endTime');
  const wanted = context
    .ofProject(supplyOperations)
    .filter((one) => (!code || one.code === code) && (!until || one.operateTime < toTime(until)));
  return totalsOf(wanted).map(({ code: _code, ...total }) => total);
}

/** Saves all operations of a form or none. Throws if there is not enough in stock. */
function operate(context: Context) {
  const operations = context.body<SupplyOperation[]>();
  if (!operations.length) throw new Refusal(400, '至少要填写一条有效数据！');
  // A single negative count makes the whole form an outgoing one and decides which right is
  // needed.
  const isOut = operations.some(({ operateCount }) => operateCount < 0);
  context.mustHold(`Tellan_AntiEpidemic_Supplies_${isOut ? 'OutStock' : 'InStock'}`, 'ModifySelf');
  // Number turns a missing or unreadable count into NaN, which is refused here just like 0.
  if (operations.some(({ code, operateCount }) => !code || !Number(operateCount)))
    throw new Refusal(400, '请先将每一条数据填写完整');
  const all = context.state.of(supplyOperations);
  const [projectId, updateTime] = [context.param('projectId'), Date.now()];
  // These are only prepared here. Nothing is stored until the stock check below has passed.
  const added = operations.map((one) => ({ ...one, id: context.newId(), projectId, updateTime }));
  const isNew = new Set(added.map(({ id }) => id));
  // Leaves out the new ids, so that no operation can enter the sum twice.
  const before = context.ofProject(supplyOperations).filter(({ id }) => !isNew.has(id));
  // Only the final sum of each code matters, not the order of the rows. With 4 in stock, rows of
  // -3 and -2 give -1 and the form is refused; with 0 in stock, rows of 5 and -3 give 2 and it is
  // saved.
  if (totalsOf([...before, ...added]).some(({ inventory }) => inventory < 0)) throw new Refusal(400, '库存不足');
  return added.map((one) => save(all, one));
}

const root = '/health/:projectId/antiepidemic';

export const routes = [
  get(`${root}/laborSystem/staff`, staff),
  get(`${root}/laborSystem/company`, () => [{ companyId: '200', companyName: '建工一公司' }]),
  get(
    `${root}/body/temperature`,
    listOf(temperatureChecks, ({ recordTime }) => recordTime),
  ),
  post(`${root}/body/temperature`, addCheck),
  get(
    `${root}/visitor/registration`,
    listOf(visitors, ({ visitDate }) => visitDate),
  ),
  post(`${root}/visitor/registration`, addVisitor),
  get(
    `${root}/vehicle/registration`,
    listOf(vehicles, ({ visitDate }) => visitDate),
  ),
  post(`${root}/vehicle/registration`, addVehicle),
  get(
    `${root}/disinfection`,
    listOf(disinfections, ({ disinfectTime }) => disinfectTime),
  ),
  get(`${root}/disinfection/:id/detail`, (context) => need(context.ofProject(disinfections), context.param('id'))),
  post(`${root}/disinfection`, (context) => {
    context.mustHold(disinfectionTarget, 'ModifySelf');
    return addDisinfection(context);
  }),
  get(`${root}/supply`, supplies),
  get(`${root}/supply/statistics`, stock),
  post(`${root}/supply/operations`, operate),
];
