import { t } from '#/core/i18n';
import { AllRows } from '../AllRows';
import { dayOf } from './NodeFace';

interface Props {
  node: {
    plannedEndDate?: Parameters<typeof dayOf>[0];
    actualEndDate?: Parameters<typeof dayOf>[0];
    responsibleUserName?: string;
  };
}

/** The due date and the finish date of a node, and the responsible person. */
export const NodeDays = ({ node: { plannedEndDate, actualEndDate, responsibleUserName } }: Props) => (
  <AllRows
    rows={[
      { leftTitle: t('计划完成日期：'), content: dayOf(plannedEndDate) },
      { leftTitle: t('实际完成日期'), content: dayOf(actualEndDate) },
      { leftTitle: t('责任人'), content: responsibleUserName },
    ]}
  />
);
