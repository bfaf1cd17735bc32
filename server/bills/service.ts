import type { Context } from '../context';
import { firms } from '../data/firms';
import { people } from '../data/people';
import { Refusal } from '../refusal';
import type { Bill } from './record';
import type { CheckpointNames } from './select';

/** The rights that the steps of a type of bill require. */
interface Targets {
  check: string;
  rectify?: string;
  review?: string;
}

/** Everything in which the bills of one service differ from those of others. */
export interface BillService {
  /** The service's name in addresses. */
  key: string;
  /** The types of bills, by their names in addresses. */
  types: Record<string, { code: string } & Targets>;
  /** The right to rectify, if it is not the usual one. Services with this setting expect no `flawId` from the client. */
  rectifyRight?: string;
  checkpoint: CheckpointNames;
  /** Prefix of the bills' numbers. */
  prefix: string;
  /** Accepts new bills after their deadline. */
  takesLateBills?: boolean;
  /** Required members of a submitted bill, each with its error message. */
  required: (bill: Partial<Bill>, context: Context) => [field: string, message: string][];
  bills: (startedAt: number) => Bill[];
}

/** The member in the format of bills, with the firm for which the member works on the project. */
export function whoAsks(context: Context) {
  const { member, user } = context;
  const person = context.state.of(people).find((one) => String(one.userId) === member.id);
  const firm = context.state
    .of(firms)
    .find(
      (one) =>
        one.projectId === context.param('projectId') &&
        one.coperationRoles.some((role) => String(role.userId) === member.id),
    );
  return {
    id: Number(member.id),
    name: user.name,
    title: person?.title ?? '',
    phone: user.phone,
    firm: firm?.coperationName,
  };
}

export const targetsOf = ({ types }: BillService, code: string): Targets => {
  const type = Object.values(types).find((one) => one.code === code);
  if (!type) throw new Refusal(400, '单据类型不存在');
  return type;
};

export const billsOfProject = (context: Context, service: BillService) => context.ofProject(service.bills);

export function needBill(context: Context, service: BillService, id: unknown): Bill {
  const bill = billsOfProject(context, service).find((one) => String(one.id) === String(id));
  if (!bill) throw new Refusal(404, '单据不存在或已删除');
  return bill;
}

const stateNames: Record<string, string> = { unrectified: '待整改', unreviewed: '待复查', reviewed: '已关闭' };

/** The error for a request that refers to an earlier state of the bill, because another user was faster. */
export function movedOn(bill?: Pick<Bill, 'steps' | 'qcState'>) {
  const last = bill?.steps.at(-1);
  if (!bill || !last) return new Refusal(409, '单据已被他人处理，请刷新后查看最新状态');
  const { handlerName, billType } = last;
  return new Refusal(409, `单据已由${handlerName}${billType}，现为“${stateNames[bill.qcState]}”，请刷新后查看最新状态`);
}
