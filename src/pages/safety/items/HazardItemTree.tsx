import type { ReactNode } from 'react';
import { type CheckpointNode, CheckpointTreeView, StandardsAction } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { kindOfHazards } from '#/forms/checks/kindOfHazards';
import type { HazardItem } from '#/services/bills';
import { safety } from '../settings/safety';
import { loadItems } from './hazardItems';

interface Props {
  /** The service that provides the items, for patrols that are not about safety. */
  service?: string;
  /** Only shows the items for this type of hazard. */
  type?: string;
  /** The type of bill for which the items are shown. */
  inspectionType: string;
  remembered?: string;
  /** A record has one type of hazard, so once an item is ticked, only others of its type can be added. */
  ticked?: readonly Partial<HazardItem>[];
  /** Buttons beside an item, next to the one that shows its standard. */
  renderActions?: (item: HazardItem) => ReactNode;
  onItem: (item: HazardItem) => void;
}

const itemOf = ({ children: _, ...item }: CheckpointNode<HazardItem>): HazardItem => item;

/** The items that are checked for hazards, grouped by type. */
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
