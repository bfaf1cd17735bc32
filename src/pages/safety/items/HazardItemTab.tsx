/*
 * Lists the hazard items of one bill type in a tree. Pressing an item opens its bills, and the
 * button beside it starts a new bill that already contains the item.
 */
import { createBill } from '#/bills';
import { ItemAction } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import type { BillTypeCode, HazardItem } from '#/services/bills';
import { safety } from '../settings/safety';
import { HazardItemTree } from './HazardItemTree';

interface Props {
  navigation: Navigator;
  type: BillTypeCode;
}

/** The items that are checked for hazards, each with buttons for its bills, its standard and a new bill. */
export function HazardItemTab({ navigation, type }: Props) {
  // Checked once per render for the whole tree. Without this right the button is left out, but the
  // items still open their bills.
  const mayCreate = safety.rights.create(type);
  const showBills = (item: HazardItem) =>
    storage.pushNext(navigation, safety.pages.itemBills, {
      lurkingPerilItem: item,
      title: t(safety.types[type]?.list ?? ''),
      listExtra: { qualityType: type },
    });
  return (
    <HazardItemTree
      inspectionType={type}
      renderActions={(item) =>
        mayCreate && (
          <ItemAction
            icon="icon_module_create_white"
            label={t('新建')}
            onPress={() => createBill(safety, navigation, type, { lurkingPerilItems: [item] })}
          />
        )
      }
      onItem={showBills}
    />
  );
}
