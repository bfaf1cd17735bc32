import { addDay, formatDate } from '#/core/date';
import type { Id } from '#/core/ids';
import { read, readList, readPage, send } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import { requireList } from '#/transport/request';
import { type AttachmentRecord, attachmentOf, type UploadSourceFile, uploadAll } from '#/transport/uploads';
import { type DictEntry, dictQueryFlatJson, dictQueryNow } from '../dictionaries';
import { presentPlace } from '../tenant/place';

export interface DisinfectionRecord {
  id: Id;
  areaCode?: string;
  areaName?: string;
  location?: string;
  disinfectTime?: number;
  /** The method. */
  disinfectType?: string;
  description?: string;
  operatorId?: Id;
  operatorName?: string;
  files?: Partial<AttachmentRecord>[];
  updateTime?: number;
}

/** Goods that were taken in (a count above 0) or handed out (below 0). */
export interface SupplyOperation {
  id?: Id;
  code?: string;
  name?: string;
  unit?: string;
  operateCount?: number;
  operateTime?: number;
  /** The person who took them in, or the firm that received them. */
  operateDeptId?: Id;
  operateDeptName?: string;
  updateTime?: number;
}

/** The stock of one kind of goods, and the amount that was handed out, which is never above 0. */
export interface SupplyTotal {
  name?: string;
  unit?: string;
  inventory?: number;
  consume?: number;
}

/** A worker in the labour register. */
export interface AntiUser {
  userId?: string;
  userName?: string;
  idCardNum?: string;
  sex?: string;
  biProjectId?: string;
}

export interface TemperatureCheck {
  id: Id;
  userName?: string;
  sex?: string;
  temperature?: string;
  /** The server considers this a fever. */
  alert?: boolean;
  symptomDescription?: string;
  idCardNum?: string;
  placeName?: string;
  recordTime?: number;
}

export interface Visitor {
  id: Id;
  visitorName?: string;
  visitDate?: number;
  departurePlace?: string;
  temperature?: string;
  alert?: boolean;
}

export interface Vehicle {
  id: Id;
  plateNumber?: string;
  driverName?: string;
  phone?: string;
  visitDate?: number;
}

/** The first and the last day, both included. */
interface DayFilter {
  startDate?: number | null;
  endDate?: number | null;
  conditions?: string | null;
}

const base = (projectId: Id) => `/health/${projectId}/antiepidemic`;

const day = (time?: number | null) => formatDate(time, 'yyyy-MM-dd') || undefined;

/** The server excludes the end, so the day after it is sent. */
const inDays = ({ startDate, endDate }: DayFilter) => ({
  startTime: day(startDate),
  endTime: addDay(endDate) || undefined,
});

export const getDisinfectionSterilizations = (
  projectId: Id,
  page = 0,
  size = 20,
  filter: DayFilter & { areaCode?: string | 0 | null } = {},
) =>
  readPage<DisinfectionRecord>(`${base(projectId)}/disinfection`, {
    page,
    size,
    sort: 'updateTime,desc',
    ...inDays(filter),
    areaCode: filter.areaCode || undefined,
    conditions: filter.conditions || undefined,
  });

export const getDisinfectionSterilizationDetail = (projectId: Id, id: Id) =>
  read<DisinfectionRecord>(`${base(projectId)}/disinfection/${id}/detail`);

export const disinfectionSterilization = (projectId: Id, record: Omit<DisinfectionRecord, 'id'>, submitKey?: string) =>
  send<DisinfectionRecord>('POST', `${base(projectId)}/disinfection`, record, submitKey, 'id');

export { getDisinfectionSterilizations as getDisinfectionSterilizationAll };

/** Uploads the photos first. */
export const disinfectionSterilizationCommit = async (
  projectId: Id,
  { files = [], ...record }: Omit<DisinfectionRecord, 'id' | 'files'> & { files?: UploadSourceFile[] },
  submitKey?: string,
) => {
  const place = presentPlace();
  const stored = await uploadAll([...files]);
  place.check();
  const attachments = stored.map((file) => attachmentOf(file, projectId));
  return disinfectionSterilization(projectId, { ...record, files: attachments }, submitKey);
};

type SupplyFilter = DayFilter & { supplyCode?: string | null };

/** The stock of each kind at the end of the last day. */
export const getSupplies = (projectId: Id, filter: SupplyFilter = {}) =>
  readList<SupplyTotal>(`${base(projectId)}/supply/statistics`, {
    endTime: inDays(filter).endTime,
    supplyCode: filter.supplyCode || undefined,
    conditions: filter.conditions || undefined,
  });

const supplies =
  (inStorage: boolean) =>
  (projectId: Id, page = 0, size = 20, filter: SupplyFilter = {}) =>
    readPage<SupplyOperation>(`${base(projectId)}/supply`, {
      page,
      size,
      sort: 'id,desc',
      inStorage,
      ...inDays(filter),
      supplyCode: filter.supplyCode || undefined,
      conditions: filter.conditions || undefined,
    });

export const getSuppliesInStocks = supplies(true);
export const getSuppliesOutStocks = supplies(false);

export const supplyOperations = (projectId: Id, operations: readonly SupplyOperation[], submitKey?: string) =>
  send<SupplyOperation[]>('POST', `${base(projectId)}/supply/operations`, [...operations], submitKey, 'operateCount');

/** A row of the form for taking in or handing out goods. */
export interface SupplyRow {
  suppliesCode?: string;
  suppliesName?: string;
  suppliesUnit?: string;
  /** As typed. */
  count?: number | string;
}

interface SupplyForm {
  rows: readonly SupplyRow[];
  date: number;
}

const operationsOf = ({ rows, date }: SupplyForm, sign: 1 | -1, operateDeptId?: Id, operateDeptName?: string) =>
  rows.map(({ suppliesCode, suppliesName, suppliesUnit, count }) => ({
    code: suppliesCode,
    name: suppliesName,
    unit: suppliesUnit,
    operateCount: sign * Number(count),
    operateTime: date,
    operateDeptId,
    operateDeptName,
  }));

export const suppliesInStock = (
  projectId: Id,
  form: SupplyForm & { userName?: string; operatorId?: Id },
  submitKey?: string,
) => supplyOperations(projectId, operationsOf(form, 1, form.operatorId, form.userName), submitKey);

/** Goods that are handed out have a count below 0. */
export const suppliesOutStock = (
  projectId: Id,
  form: SupplyForm & { outStockCompany?: string; outStockCompanyId?: Id },
  submitKey?: string,
) => supplyOperations(projectId, operationsOf(form, -1, form.outStockCompanyId, form.outStockCompany), submitKey);

/** The firms whose people are in the labour register. */
export const getLaborSystemCompany = async (projectId: Id) => {
  const companies = await readList<{ companyId: string; companyName: string }>(
    `${base(projectId)}/laborSystem/company`,
  );
  return companies.map((company) => ({ ...company, code: company.companyId, name: company.companyName }));
};

export const getAntiUserInfo = (projectId: Id, wanted: { userId: string } | { keyword: string }) =>
  readList<AntiUser>(`${base(projectId)}/laborSystem/staff`, wanted);

const entries = async (entityType: string) => requireList(await dictQueryFlatJson(entityType)) as DictEntry[];

export const getTemperatureChecksAreaDict = async () => requireList(await dictQueryNow('TemperatureChecksAreaDict'));
export const getDisinfectionSterilizationAreaDict = () => entries('DisinfectionSterilizationAreaDict');
/** The kinds of goods, with their units. */
export const getAntiEpidemicSuppliesDict = async () =>
  (await entries('AntiEpidemicSuppliesDict')) as (DictEntry & { unit?: string })[];

const newestFirst = { sort: 'updateTime,desc' };

export const temperatureChecks = (projectId: Id, values: QueryValues) =>
  readPage<TemperatureCheck>(`${base(projectId)}/body/temperature`, { ...values, ...newestFirst });

export const temperatureCheck = (projectId: Id, check: object, submitKey?: string) =>
  send<{ id: Id }>('POST', `${base(projectId)}/body/temperature`, check, submitKey, 'id');

export const visitorList = (projectId: Id, values: QueryValues) =>
  readPage<Visitor>(`${base(projectId)}/visitor/registration`, { ...values, ...newestFirst });

export const addVisitor = (projectId: Id, visitor: object, submitKey?: string) =>
  send<{ id: Id }>('POST', `${base(projectId)}/visitor/registration`, visitor, submitKey, 'id');

export const vehicleList = (projectId: Id, values: QueryValues) =>
  readPage<Vehicle>(`${base(projectId)}/vehicle/registration`, { ...values, ...newestFirst });

export const addVehicle = (projectId: Id, vehicle: object, submitKey?: string) =>
  send<{ id: Id }>('POST', `${base(projectId)}/vehicle/registration`, vehicle, submitKey, 'id');
