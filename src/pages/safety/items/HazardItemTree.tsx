import type { ReactNode } from 'react';
import { type CheckpointNode, CheckpointTreeView, StandardsAction } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { kindOfHazards } from '#/forms/checks/kindOfHazards';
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
  /** A record names one kind of hazard: once an item is ticked, only others of its kind can be. */
  ticked?: readonly Partial<HazardItem>[];
  /** Buttons beside an item, next to the one that shows its standard. */
  renderActions?: (item: HazardItem) => ReactNode;
  onItem: (item: HazardItem) => void;
}

const itemOf = ({ children: _, ...item }: CheckpointNode<HazardItem>): HazardItem => item;

/** What is checked for hazards, by its kind. */
export function HazardItemTree({ service, type, inspectionType, renderActions, onItem, ...chosen }: Props) {
  const kind = kindOfHazards(chosen.ticked);
  return (
    <CheckpointTreeView
      {...chosen}
      load={() => loadItems(service, type)}
      placeholder={t('编码/名称/类型')}
      startsOpen
      fits={(item) => !kind || item.type === kind}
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
}
