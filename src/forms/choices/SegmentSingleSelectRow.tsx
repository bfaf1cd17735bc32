import { TenantCustomConfig } from '#/core/tenantConfig';
import type { Segment } from '../requests';
import { ChoiceRow, type ChoiceRowProps } from './ChoiceRow';

/** The segment of forms that know their project's segments. Tenants without segments get the first one unseen. */
export const SegmentSingleSelectRow = (props: ChoiceRowProps<Segment> & { showEmptyTip?: boolean }) => {
  const hidden = TenantCustomConfig.commonCustomConfig().form.segments.show === false;
  return <ChoiceRow {...props} auto={hidden ? 'first' : 'single'} hidden={hidden} />;
};
