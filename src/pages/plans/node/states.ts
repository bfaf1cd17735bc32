import { formatDate, type Time } from '#/core/date';
import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import type { StateColours } from '#/records';
import type { ExecuteState, PlanNode } from '#/services/plans';

interface StateLook {
  text: string;
  colours: StateColours;
  icon: string;
}

const notStarted = 'icon_process_undo';
const underWay = 'icon_process_dot';
const finished = 'icon_process_gou';

const looks: Record<ExecuteState, StateLook> = {
  NOT_STARTED: { text: '未开始', colours: stateTag.draft, icon: notStarted },
  DELAY_START: { text: '超期未开始', colours: stateTag.act, icon: notStarted },
  ON_SCHEDULE_START: { text: '进行中', colours: stateTag.waiting, icon: underWay },
  DELAY_UNFINISH: { text: '超期未完成', colours: stateTag.act, icon: underWay },
  ON_SCHEDULE_FINISH: { text: '按时完成', colours: stateTag.done, icon: finished },
  DELAY_FINISH: { text: '超期完成', colours: stateTag.done, icon: finished },
};

const unknown: StateLook = { text: '', colours: stateTag.draft, icon: notStarted };

const find = (state?: ExecuteState): StateLook => (state && looks[state]) ?? unknown;

/** The appearance of a node's state, the same everywhere. */
export const lookOf = (state?: ExecuteState): StateLook => ({ ...find(state), text: t(find(state).text) });

export const getStatusText = (state?: ExecuteState): string => lookOf(state).text;
/** The same for stored records. It stays Chinese, because their readers may use another language. */
export const storedStatusText = (state?: ExecuteState): string => find(state).text;
export const getColorByState = (state?: ExecuteState): string => lookOf(state).colours.text;

const isPicture = ({ extension = '' }) => ['jpg', 'jpeg', 'png'].includes(extension.toLowerCase());

/** The latest picture of a node. Its files can also include documents and videos. */
export const latestPicture = ({ attachments }: PlanNode) => attachments?.findLast(isPicture);

export const getShowTime = (time: Time): string => formatDate(time, 'yyyy-MM-dd');
