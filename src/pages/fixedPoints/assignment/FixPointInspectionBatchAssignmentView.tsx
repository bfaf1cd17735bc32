import { t } from '#/core/i18n';
import { FootBar } from '#/pages/common/records';
import { predicates } from '#/rights/predicates';

/** The button that hands over what is ticked, for whoever may. */
export const FixPointInspectionBatchAssignmentView = ({ doAssignmentAction }: { doAssignmentAction: () => void }) =>
  predicates.hasFixPointBatchAssignmentAuthority() ? (
    <FootBar actions={[{ text: t('批量分派'), tone: 'main', onPress: doAssignmentAction }]} />
  ) : null;
