/*
 * Builds the form fields for the items to check at an inspection, and turns their values back into
 * the format of the record. The tenant's settings decide between a single field that holds the
 * names of the passed items and a pair of fields for each item, one for the verdict and one for
 * photos. The paired fields carry prefixes in their keys, by which checklistResult counts the
 * verdicts and withChecklist gathers them. Both variants end up in acceptanceContent, either as
 * names joined by semicolons or as JSON.
 */
import { Keyboard, StyleSheet, View } from 'react-native';
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { color, font, size, space } from '#/core/tokens';
import type { Field, Values } from '#/forms/engine';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import type { CheckEntry } from '#/forms/texts/CheckListPage';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { TextAction } from '#/records/TextAction';
import type { FacilityAcceptance, FacilityInfo } from '#/services/materials';
import { AppText } from '#/widgets/AppText';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { type ChecklistItem, listIn } from '../checklist';
import { photos } from '../fields';

const openStandards = ({ facilityId = '', facilityName }: FacilityInfo) => {
  Keyboard.dismiss();
  storage.pushNext(null, 'FacilityStandardsPage', { id: facilityId, name: facilityName });
};

const passed = (count: number, all: number) => `${t('通过：')}${count}/${all}`;

/** The title above the items, with a link to the requirements and the number of items that have passed. */
const Head = ({ info, title, count }: { info: FacilityInfo; title: string; count?: string }) => (
  <View style={styles.head}>
    <AppText style={styles.title}>{title}</AppText>
    <TextAction text={t('验收要求')} onPress={() => openStandards(info)} />
    <AppText style={styles.count}>{count}</AppText>
  </View>
);

/** The items that have passed, which the user selects on a separate page. */
const selection = (info: FacilityInfo, names: readonly string[]): Field => {
  // The name doubles as the id, so the field can store plain names and still find its ticks again
  // when the list is reopened.
  const entries: CheckEntry[] = names.map((name) => ({ id: name, name }));
  return {
    // Undefined until the user has opened the list. An empty list means that no item has passed.
    dataKey: 'acceptanceContent',
    render: (field, change) => {
      // A list that was never opened is displayed like one without ticks, but the value of the
      // field stays undefined.
      const ticked = (field.value ?? []) as string[];
      const choose = () => {
        Keyboard.dismiss();
        storage.pushNext(null, 'CheckListPage', {
          title: t('验收内容'),
          search: false,
          selectedList: entries.filter(({ name = '' }) => ticked.includes(name)),
          loadData: () => entries,
          header: (all: CheckEntry[], now: CheckEntry[]) => (
            <Head info={info} title={t('验收内容')} count={passed(now.length, all.length)} />
          ),
          callback: (now: CheckEntry[]) => change(now.map(({ name = '' }) => name)),
        });
      };
      return (
        <DetailLinkRow
          title={t('验收内容')}
          content={`${ticked.length}/${entries.length}`}
          bottomSeparator="indent"
          onPress={choose}
        />
      );
    },
    // The ticks A and B are sent as 'A;B', and a list without ticks as ''.
    convert: (ticked) => ({ acceptanceContent: (ticked as string[]).join(';') }),
  };
};

/**
 * An item with the id 7 has the keys 'checked:7' and 'photos:7'. Other fields of the same form
 * must not start with these prefixes, because withChecklist takes such keys out of the values.
 */
const CHECKED = 'checked:';
const PHOTOS = 'photos:';

/** A field for the result of one item. */
const verdict = (dataKey: string, title: string, value: boolean): Field => ({
  dataKey,
  value,
  props: { title },
  render: (field, change) => {
    const choices = [true, false];
    const nameOf = (isGood: boolean) => (isGood ? t('合格') : t('不合格'));
    const isGood = !!field.value;
    const choose = () => {
      Keyboard.dismiss();
      SelectActionSheet.show(title, choices, choices.indexOf(isGood), (chosen) => change(chosen, true), {
        getItemText: nameOf,
      });
    };
    return (
      <DetailLinkRow
        title={title}
        content={nameOf(isGood)}
        detailStyle={{ color: isGood ? color.good : color.bad }}
        bottomSeparator="indent"
        onPress={choose}
      />
    );
  },
  // The key keeps its prefix here, since checklistResult and withChecklist look for it. A missing
  // verdict counts as failed.
  convert: (isGood) => ({ [dataKey]: !!isGood }),
});

/** A result and photos for each item. */
const withPhotos = (info: FacilityInfo, items: readonly ChecklistItem[], isNeeded?: boolean): Field[] => [
  { dataKey: '', render: () => <Head info={info} title={isNeeded ? t('验收内容（必填项）') : t('验收内容')} /> },
  ...items.flatMap(({ id, name, checked }) => [
    verdict(`${CHECKED}${id}`, name, checked),
    photos(`${PHOTOS}${id}`, { title: t('照片'), missing: isNeeded ? t('请上传验收内容照片') : undefined }),
  ]),
];

/** The items to check, from the material's dictionary entry. The owner starts with the supervisor's results. */
const itemsOf = ({ acceptanceInfo, supervisorConfirmInfo }: FacilityAcceptance): ChecklistItem[] => {
  // The supervisor's results are used only if they contain at least one item. Otherwise the items
  // are built from the names in the delivery, and each starts as not passed.
  const found = listIn<ChecklistItem>(supervisorConfirmInfo?.acceptanceContent || '[]');
  if (found?.length) return found;
  // The set drops repeated names. The name becomes the id and thereby part of the field keys, so
  // two equal names would share one verdict.
  const names = new Set(PSK_STD_DATA.splitData(acceptanceInfo.acceptanceContent));
  return [...names].map((name) => ({ id: name, name, checked: false }));
};

export function checklistFields(record: FacilityAcceptance): Field[] {
  const { enable, require, hasImage } = TenantCustomConfig.facilityCustomConfig().form.acceptanceContent;
  const { acceptanceInfo: info } = record;
  const names = PSK_STD_DATA.splitData(info.acceptanceContent);
  // Without a material id there is nothing to open the requirements with, and without names there
  // is nothing to check. An empty result also tells checklistResult to stay silent.
  if (!enable || !info.facilityId || !names.length) return [];
  return hasImage ? withPhotos(info, itemsOf(record), require) : [selection(info, names)];
}

/** The number of items that have passed, for the question before the result is submitted. */
export function checklistResult(record: FacilityAcceptance, values: Values): string {
  // Asks for the fields only to learn whether the form has a checklist, so that the question
  // doesn't mention items the user never saw.
  if (!checklistFields(record).length) return '';
  // With three verdicts of which two are true, the text ends in 2/3. If there are no verdict keys,
  // the form used the selection, and the ticked names are counted against the names in the
  // delivery.
  const verdicts = Object.entries(values).filter(([key]) => key.startsWith(CHECKED));
  const count = (text: unknown) => PSK_STD_DATA.splitData(text as string | undefined).length;
  return `${t('验收内容')} ${
    verdicts.length
      ? passed(verdicts.filter(([, isGood]) => isGood).length, verdicts.length)
      : passed(count(values.acceptanceContent), count(record.acceptanceInfo.acceptanceContent))
  }`;
}

/** Combines the results and photos of the items into the format of the record. */
export async function withChecklist(record: FacilityAcceptance, values: Values): Promise<Values> {
  const own = Object.entries(values).filter(([key]) => !key.startsWith(CHECKED) && !key.startsWith(PHOTOS));
  const rest = Object.fromEntries(own);
  // Equal lengths mean that no key had a prefix. The form then had a selection or no checklist at
  // all, and its values are passed on as they are.
  if (own.length === Object.keys(values).length) return rest;
  // The items are derived from the record by the same function that built the fields, so their ids
  // match the keys. The photos of the items are sent at the same time, and one failure rejects the
  // whole call before the step itself is sent.
  const items = itemsOf(record).map(async ({ id, name }) => ({
    id,
    name,
    checked: !!values[`${CHECKED}${id}`],
    imageFiles: await sendFiles((values[`${PHOTOS}${id}`] ?? []) as MediaFile[]),
  }));
  return { ...rest, acceptanceContent: JSON.stringify(await Promise.all(items)) };
}

const styles = StyleSheet.create({
  head: { minHeight: size.row, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: space.row },
  title: { color: color.text, fontSize: font.title },
  count: { flex: 1, textAlign: 'right', color: color.textSecond, fontSize: font.body },
});
