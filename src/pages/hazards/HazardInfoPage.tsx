/*
 * Shows the fields of a single hazard, taken entirely from the route's parameters. A missing or
 * empty name gives way to a general title.
 */
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, InfoRows } from '#/records';
import type { HazardSource } from '#/services/safety';

interface Props {
  navigation: Navigator;
  /**
   * The parameters are the fields that HazardGroupView spreads into its call, so a field shown
   * here must already be on the listed hazard.
   */
  route: { key: string; params: HazardSource };
}

/** A hazard, the accidents it can cause and the precautions against them. */
export default function HazardInfoPage({ navigation, route }: Props) {
  const { name, precaution, accident, type, category } = route.params;
  const close = () => storage.goBack(navigation, route.key);
  return (
    <DetailFrame title={name || t('危险项')} onBack={close}>
      <InfoRows
        rows={[
          { leftTitle: t('防范措施'), content: precaution },
          { leftTitle: t('可能导致事故'), content: accident },
          { leftTitle: t('类型'), content: type },
          { leftTitle: t('类别'), content: category },
        ]}
      />
    </DetailFrame>
  );
}
