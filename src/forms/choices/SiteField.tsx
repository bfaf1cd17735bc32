/*
 * Switches between the view for choosing a place and a read-only row with the place as text. The
 * parts of `value` are passed to the view as separate props, after the others, so they win over
 * props of the same name.
 */
import { type ComponentProps, useRef } from 'react';
import { type Site, siteText } from '#/choosers/places/levels';
import { type SiteSelectHandle, SiteSelectView } from '#/choosers/places/SiteSelectView';
import { type FieldViewProps, useOpening } from '../engine';
import { DetailLinkRow } from '../rows/DetailLinkRow';

type Props = Omit<ComponentProps<typeof SiteSelectView>, 'selectCallback'> &
  Pick<FieldViewProps<Site>, 'value' | 'selectCallback'> & { editable?: boolean };

/** Form field for a place on the site. All levels of the place are one value. */
export function SiteField({ value, selectCallback, editable = true, ...props }: Props) {
  // Stays null while the field is read-only, so a request to open it then does nothing.
  const view = useRef<SiteSelectHandle>(null);
  useOpening(() => view.current?.showSelectView());
  return editable ? (
    <SiteSelectView
      {...props}
      {...value}
      ref={view}
      selectCallback={(site, force) => selectCallback?.(site, Boolean(force))}
    />
  ) : (
    <DetailLinkRow title={props.title} content={siteText(value ?? {})} bottomSeparator="indent" hideArrow />
  );
}
