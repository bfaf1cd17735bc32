import type { Context } from '../context';
import { firms } from '../data/firms';
import { people } from '../data/people';
import { Refusal } from '../refusal';
import type { Bill } from './record';
import type { CheckpointNames } from './select';

/** Whose right counts for each step of a kind of bill. */
interface Targets {
  check: string;
  rectify?: string;
  review?: string;
}

/** Everything in which the bills of one service differ from those of another. */
export interface BillService {
  /** The first word of its addresses, and of the words in them. */
  key: string;
  /** The kinds of bills, by the word for them in addresses. */
  types: Record<string, { code: string } & Targets>;
  /** To rectify a bill of this service; each of its requests names the bill alone, not the step that it answers. */
  rectifyRight?: string;
  checkpoint: CheckpointNames;
  /** Start of the bills' numbers. */
  prefix: string;
  /** A bill may be submitted after its deadline. */
  takesLateBills?: boolean;
  /** What a submitted bill must hold, each with the sentence that refuses it. */
  required: (bill: Partial<Bill>, context: Context) => [field: string, message: string][];
  bills: (startedAt: number) => Bill[];
}

/** The member as bills name him, with the firm for which he works on the project. */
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

/** Somebody else was faster: what the client sends was meant for an earlier state of the bill. */
export function movedOn(bill?: Pick<Bill, 'steps' | 'qcState'>) {
  const last = bill?.steps.at(-1);
  if (!bill || !last) return new Refusal(409, '单据已被他人处理，请刷新后查看最新状态');
  const { handlerName, billType } = last;
  return new Refusal(409, `单据已由${handlerName}${billType}，现为“${stateNames[bill.qcState]}”，请刷新后查看最新状态`);
}
