/*
 * Shows the chosen checkpoint of a new bill and opens the page to choose another. A choice takes
 * two ways from here: its id, name and path become the value of the field through
 * `selectCallback`, and the whole entry is published on the topic for quality standards, where
 * other fields can pick it up. The building has to be known first if the catalogue depends on it.
 */
import { Keyboard } from 'react-native';
import { loadCheckpoints } from '#/choosers/checkpoints';
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { type SelectCallback, useOpening, usePublish } from '#/forms/engine';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { repeatedTopic, useFirstStandards } from '#/forms/standards';
import type { BillTypeCode } from '#/services/bills';
import { Toast } from '#/widgets/overlay/Toast';
import { quality } from '../settings/quality';

/** A checkpoint with the names of its groups. */
export interface CheckpointName {
  id?: Id;
  name?: string;
  /**
   * The detail rows print this directly in front of the name, with nothing added in between.
   */
  fullPath?: string;
}

interface Props {
  title: string;
  value?: CheckpointName;
  inspectionType: BillTypeCode;
  /** True if the tenant has a catalogue for each type of building. */
  needsBuilding: boolean;
  /**
   * Used to check that a place has been chosen. The catalogue itself is selected by
   * `businessTypeId`.
   */
  buildingId?: Id;
  businessTypeId?: Id;
  selectCallback: SelectCallback<CheckpointName>;
}

/** The checked item. Its standard fills the fields below. */
export function CheckpointRow({ title, value, inspectionType, needsBuilding, selectCallback, ...place }: Props) {
  const publish = usePublish();
  // Without a value the list is empty, so there is no checkpoint to fetch standards for. The
  // loader asks for just the chosen one by its id.
  useFirstStandards(PSK_STD_DATA.QUALITY.DATA, value ? [value] : [], () =>
    loadCheckpoints(inspectionType, { checkpointId: value?.id }),
  );
  const choose = () => {
    Keyboard.dismiss();
    // With `needsBuilding` set and no building yet, a tap gives a hint and opens nothing, since it
    // is not known which catalogue applies.
    if (needsBuilding && !place.buildingId) {
      Toast.info(t('请先选择标段、部位'));
      return;
    }
    // `CheckPointPage` reads `checkRequirement: false` as leave to choose a top-level entry that
    // has no standard.
    storage.pushNext(null, quality.pages.items, {
      selectedCheckPoint: value,
      qualityType: inspectionType,
      config: { checkRequirement: false, businessTypeId: place.businessTypeId },
      callback: (chosen: CheckpointName) => {
        selectCallback({ id: chosen.id, name: chosen.name, fullPath: chosen.fullPath }, true);
        const { DATA } = PSK_STD_DATA.QUALITY;
        // `value` is still the choice from before the page was opened. With 5 as the old id,
        // choosing 5 again publishes on the repeated topic, and choosing 7 publishes on the normal
        // one, so subscribers can tell a new checkpoint from the same one.
        publish(sameId(chosen.id, value?.id) ? repeatedTopic(DATA) : DATA, [chosen]);
      },
    });
  };
  // Opening the row automatically runs the same function as a tap, including the check for the
  // building.
  useOpening(choose);
  return (
    <DetailLinkRow
      title={title}
      content={value?.name}
      placeholder={t('请选择（必填）')}
      showStar
      bottomSeparator="indent"
      onPress={choose}
    />
  );
}
