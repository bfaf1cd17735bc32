import type { ComponentProps } from 'react';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { RectificationDateView } from './RectificationDateView';

type BlockProps = ComponentProps<typeof RectificationDateView>;

/** The block with its switch, where the day of submission is the first day. */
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

/** The block of quality bills, with the tenant's levels and way of counting days. */
export const QualityFlawLevelView = (props: BlockProps) => {
  const { flawLevel } = TenantCustomConfig.qualityCustomConfig().form;
  const { isShow } = TenantCustomConfig.commonCustomConfig().dateConfig;
  const Block = isShow ? RectificationDateView : FlawLevelSelectView;
  return <Block showStar={false} FLAW_LEVEL={flawLevel} {...props} />;
};

/** A date alone, such as that of a progress report. */
export const RectificationView = (props: BlockProps) => <RectificationDateView disableFlawLevel hideTip {...props} />;
