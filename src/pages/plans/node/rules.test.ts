/*
 * Runs a table of node states through the functions that build the buttons for the current page,
 * the card and the older page, and compares the button texts with the expected lists in order.
 * Each case overrides a few fields of a node whose reporter is the mocked member, so the rules for
 * state and person are tested through the buttons they produce.
 */
import '#/transport/testing/localServer';
import { storage } from '#/core/session';
import type { RecordAction } from '#/records';
import type { PlanNode } from '#/services/plans';
import { cardActions, olderPageActions, pageActions } from './actions';

// The member id is text while the default reporter below is the number 41, so the cases also need
// the two forms to match.
beforeEach(() => jest.spyOn(storage, 'getMemberId').mockReturnValue('41'));
afterEach(() => jest.restoreAllMocks());

/**
 * The rules only ask whether a date is set, so 1 is enough; 0 would count as not started.
 */
const started = { actualStartDate: 1 };
const begin = ['申请延期开始', '确认开始'];
const end = ['申请延期完成', '确认完成'];
/**
 * The reporter comes first and the responsible person counts only without one, so member 41 gets
 * no report buttons here.
 */
const others = { feedbackUserId: 42, responsiblePersonId: 41 };

/** The buttons at the foot of a node's page, on its card, and at the foot of its older page. */
test.each<[string, Partial<PlanNode>, string[], string[], string[]]>([
  ['a node that has not started', {}, begin, [], ['确认完成', '确认开始']],
  ['a node that another user reports on', others, [], [], []],
  ['a node that has started', started, end, ['确认完成'], ['确认完成']],
  ['a finished node', { ...started, actualEndDate: 2 }, [], [], []],
  ['a finished node without a start date', { actualEndDate: 2 }, ['确认开始'], [], ['确认开始']],
  [
    'an interim warning',
    { ...started, warningType: 'Interim', operationType: '填报' },
    ['预计延期完成', '预计按时完成'],
    ['预计延期完成', '预计按时完成', '确认完成'],
    ['预计延期完成', '预计按时完成'],
  ],
  ['an answer that waits for approval', { ...started, warningType: 'Interim', operationType: '审批' }, end, [], []],
  [
    'a node that is due',
    { ...started, warningType: 'End', operationType: '填报' },
    end,
    ['申请延期', '确认完成'],
    ['申请延期', '确认完成'],
  ],
  [
    'a node that waits for the approval of the user',
    { ...others, ...started, warningType: 'End', operationType: '审批', auditingPersonId: '41' },
    ['退回', '确认'],
    ['退回', '确认'],
    ['退回', '确认'],
  ],
  ['a finish that was rejected', { ...started, formEndOperateFlowState: '已驳回' }, end, [], []],
])('%s offers the actions that its user has to take', (_name, node, atFoot, onCard, atOlderFoot) => {
  // The case is spread last, so that `others` can replace the default reporter 41 with 42.
  const whole = { id: 1, feedbackUserId: 41, ...node } as PlanNode;
  const textsOf = (actions: RecordAction[] = []) => actions.map(({ text }) => text);
  expect(textsOf(pageActions(whole)[0]?.actions)).toEqual(atFoot);
  expect(textsOf(cardActions(whole))).toEqual(onCard);
  expect(textsOf(olderPageActions(whole)[0]?.actions)).toEqual(atOlderFoot);
});
