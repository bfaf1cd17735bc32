import type { ComponentProps } from 'react';
import { type Site, siteText } from '../../sites/levels';
import { SiteSelectView } from '../../sites/SiteSelectView';
import type { FieldViewProps } from '../engine';
import { DetailLinkRow } from '../rows/DetailLinkRow';

type Props = Omit<ComponentProps<typeof SiteSelectView>, 'selectCallback'> &
  Pick<FieldViewProps<Site>, 'value' | 'selectCallback'> & { editable?: boolean };

/** The place on the site as a field of a form: all its levels are one value. */
export const SiteField = ({ value, selectCallback, editable = true, ...props }: Props) =>
  editable ? (
    <SiteSelectView {...props} {...value} selectCallback={(site, force) => selectCallback?.(site, Boolean(force))} />
  ) : (
    <DetailLinkRow title={props.title} content={siteText(value ?? {})} bottomSeparator="indent" hideArrow />
  );
