import type { ReactNode } from 'react';
import { type CheckpointNode, CheckpointTreeView, StandardsAction } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import type { HazardItem } from '#/services/bills';
import { safety } from '../settings/safety';
import { loadItems } from './hazardItems';

interface Props {
  /** Where the items are kept, for patrols other than those of safety. */
  service?: string;
  /** Only the items about this kind of hazard. */
  type?: string;
  /** The kind of bill for which they are shown. */
  inspectionType: string;
  remembered?: string;
  ticked?: readonly Partial<HazardItem>[];
  /** Buttons beside an item, next to the one that shows its standard. */
  renderActions?: (item: HazardItem) => ReactNode;
  onItem: (item: HazardItem) => void;
}

const itemOf = ({ children: _, ...item }: CheckpointNode<HazardItem>): HazardItem => item;

/** What is checked for hazards, by its kind. */
export const HazardItemTree = ({ service, type, inspectionType, remembered, ticked, renderActions, onItem }: Props) => (
  <CheckpointTreeView
    load={() => loadItems(service, type)}
    placeholder={t('编码/名称/类型')}
    startsOpen
    remembered={remembered}
    ticked={ticked}
    renderActions={(node) => (
      <>
        <StandardsAction
          onPress={() => storage.pushNext(null, safety.pages.standard, { ...itemOf(node), inspectionType, service })}
        />
        {renderActions?.(itemOf(node))}
      </>
    )}
    onItem={(node) => onItem(itemOf(node))}
  />
);
