import type { ComponentProps } from 'react';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { RectificationDateView } from './RectificationDateView';

type BlockProps = ComponentProps<typeof RectificationDateView>;

/** The deadline with its switch. The day of submission counts as the first day. */
const FlawLevelSelectView = ({ hideSwitch = false, showStar = false, ...props }: BlockProps) => (
  <RectificationDateView
    stepperModel
    hideTip
    {...props}
    hideSwitch={hideSwitch}
    showStar={showStar}
    configDateScope={{ ...props.configDateScope, dayOffset: 1 }}
  />
);

/** The deadline of quality bills, with the tenant's levels and way of counting days. */
export const QualityFlawLevelView = (props: BlockProps) => {
  const { flawLevel } = TenantCustomConfig.qualityCustomConfig().form;
  const { isShow } = TenantCustomConfig.commonCustomConfig().dateConfig;
  const Block = isShow ? RectificationDateView : FlawLevelSelectView;
  return <Block showStar={false} FLAW_LEVEL={flawLevel} {...props} />;
};

/** Only the date, for example of a progress report. */
export const RectificationView = (props: BlockProps) => <RectificationDateView disableFlawLevel hideTip {...props} />;
