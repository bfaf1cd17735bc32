/*
 * Builds the form fields that describe a measurement and turns their values into the properties of
 * the bill. The fields depend on each other through the shared form: the works and the model
 * element decide which items are offered, other works clear the items, and another building drops
 * the element. The rows for place, works and items pass their chooser to useOpening, and their
 * three fields are the ones marked opensAutomatically. Each field's convert gives its part of the
 * saved bill.
 */
import { useEffect } from 'react';
import { Keyboard, Pressable, StyleSheet, View } from 'react-native';
import { chooseSite } from '#/choosers/places/chooseSite';
import { type Site, siteOf } from '#/choosers/places/levels';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { findPageByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { useChoices } from '#/forms/choices/useChoices';
import { type Field, type Form, useOpening } from '#/forms/engine';
import type { DataEntry } from '#/forms/requests';
import { DetailLinkRow } from '#/forms/rows/DetailLinkRow';
import { viewField } from '#/forms/viewField';
import { choosePlace, type DrawingPoint, type ModelElement } from '#/preview/places';
import type { BillPlace } from '#/services/bills';
import { type Building, getPmbasicBuildings } from '#/services/buildings';
import { getMeasurementItems, getPartials } from '#/services/measurement';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { DeletableTagsView } from '#/widgets/tags/DeletableTagsView';
import { type ChosenItem, contentsOf } from '../bill/catalogue';
import type { StartValues, Works } from '../bill/lastMeasurement';
import { fetchStandards } from '../record/standards';
import { getIntegrationElementType } from './elementType';
import type { ItemListParams } from './MeasurementItemListPage';

const checkType = (value?: DataEntry): Field =>
  viewField('DataDictionarySelectView', {
    dataKey: 'checkType',
    value,
    props: {
      title: t('检查类型'),
      entityType: 'MeasurementCheckTypeDict',
      required: true,
      showRequired: true,
      showStar: true,
    },
    convert: ({ props }) => ({ checkTypeCode: props?.code, checkTypeName: props?.name }),
  });

/**
 * Levels without a name leave no gap: building A, no unit and floor 3 give 'A_3'.
 */
const siteText = ({ selectedBuilding, selectedUnit, selectedFloor, selectedRoom }: Site): string =>
  [selectedBuilding, selectedUnit, selectedFloor, selectedRoom].flatMap((one) => one?.name ?? []).join('_');

/**
 * A reply without a list is treated as an empty one, so the area row can report that there is no
 * data.
 */
const loadBuildings = async () => (await getPmbasicBuildings(storage.loadProject())) ?? [];

interface AreaRowProps {
  site: Site;
  /** The user hasn't chosen this place. */
  isRemembered: boolean;
  onChange: (site: Site, isAutomatic?: boolean) => void;
}

/**
 * Shows the chosen place and opens the chooser for it. The building list also serves to detect a
 * project without buildings and a remembered building that is no longer listed.
 */
function AreaRow({ site, isRemembered, onChange }: AreaRowProps) {
  const { list, state } = useChoices<Building>([], loadBuildings);
  const choose = () => {
    Keyboard.dismiss();
    // If the buildings can't be loaded here either, the panel shows the reason.
    void chooseSite({ buildings: list.length ? list : loadBuildings(), site, onDone: onChange });
  };
  // Judged only after loading, since an empty list means nothing until then. Without buildings the
  // row can't be pressed.
  const isEmpty = state === 'loaded' && !list.length;
  const { id } = site.selectedBuilding ?? {};
  // A building the user has just chosen is left alone. Only a remembered one is dropped, and only
  // once the loaded list lacks it, so a list that is still loading never clears it.
  const isGone = isRemembered && !!id && state === 'loaded' && !list.some((one) => sameId(one.id, id));
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only when the building disappears from the list
  useEffect(() => {
    // Clears the whole place, since unit, floor and room belong to the building, and marks the
    // change as automatic.
    if (isGone) onChange({}, true);
  }, [isGone]);
  useOpening(choose);
  return (
    <DetailLinkRow
      title={t('实测区域')}
      showStar
      content={siteText(site)}
      placeholder={t('必填项')}
      problem={isEmpty ? t('单体楼层暂无数据，请联系管理员') : undefined}
      bottomSeparator="indent"
      onPress={isEmpty ? undefined : choose}
    />
  );
}

/** The building of a model or drawing, and the element's place in it. */
const siteIn = (file?: ModelElement | StartValues['relevantBlueprint']): Site | undefined =>
  file?.buildingId ? siteOf(file as BillPlace) : undefined;

/** Building, unit, floor and room. At least the floor is required, since otherwise the readings can't be located. */
const area = ({ site, relevantModel, relevantBlueprint }: StartValues): Field => ({
  dataKey: 'area',
  opensAutomatically: true,
  value: site ?? siteIn(relevantModel ?? relevantBlueprint),
  props: { title: t('实测区域') },
  // An untouched field still holds the value it began with, which is why the row treats its place
  // as remembered.
  render: (field, change) => (
    <AreaRow
      site={(field.value ?? {}) as Site}
      isRemembered={!field.touched}
      onChange={(site, isAutomatic) => change(site, true, isAutomatic)}
    />
  ),
  // Building and floor stay undefined when they are missing, whereas unit and room become null
  // because a place may do without them.
  convert: (value) => {
    const { selectedBuilding, selectedUnit, selectedFloor, selectedRoom } = value as Site;
    // Null removes the former room when the bill is saved again.
    return {
      buildingId: selectedBuilding?.id,
      buildingName: selectedBuilding?.name,
      buildingUnitId: selectedUnit?.id ?? null,
      buildingUnitName: selectedUnit?.name ?? null,
      floorId: selectedFloor?.id,
      floorName: selectedFloor?.name,
      roomId: selectedRoom?.id ?? null,
      roomName: selectedRoom?.name ?? null,
    };
  },
  // Works on the converted names. A floor satisfies it. With only a building the message asks for
  // the floor, and with nothing for the whole area.
  valid: (place) => (place?.floorId ? undefined : place?.buildingId ? t('实测区域—楼层') : t('实测区域')),
});

interface PartialRowProps {
  navigation: Navigator;
  selectedItem?: Works;
  selectCallback: (chosen: Works) => void;
}

/**
 * The current works and the callback go on to the tree page as they are, so the choice comes back
 * through selectCallback rather than a return value.
 */
function PartialRow({ navigation, ...question }: PartialRowProps) {
  const title = t('分部分项');
  const choose = () => storage.pushNext(navigation, 'TreeSelectPage', { title, loadData: getPartials, ...question });
  useOpening(choose);
  return (
    <DetailLinkRow
      title={title}
      showStar
      content={question.selectedItem?.name}
      placeholder={t('必填项')}
      bottomSeparator="indent"
      onPress={choose}
    />
  );
}

/** The type of works. Changing it deselects the items, because they belong to it. */
const partial = (form: Form, navigation: Navigator, value?: Works): Field => ({
  dataKey: 'partial',
  opensAutomatically: true,
  value,
  render: (field, change) => {
    const selectedItem = field.value as Works | undefined;
    const selectCallback = (chosen: Works) => {
      // Choosing works 7 again keeps the items, while going from 7 to 9 clears them, so that no
      // items of the former works stay in the form.
      if (chosen.id !== selectedItem?.id) form.setValue('items', undefined);
      change({ id: chosen.id, name: chosen.name });
    };
    return <PartialRow {...{ navigation, selectedItem, selectCallback }} />;
  },
  convert: (value) => {
    const { id, name } = value as Works;
    return { partialId: id, partialName: name };
  },
});

const drawing = (navigation: Navigator, value?: DrawingPoint): Field => ({
  dataKey: 'drawing',
  value,
  // The row appears only if the tenant's settings enable drawings and the app has a page to choose
  // them.
  checkVisible: () =>
    TenantCustomConfig.commonCustomConfig().drawing.enable && Boolean(findPageByKey('RelevantBlueprintPage')),
  render: (field, change) => {
    const chosen = field.value as DrawingPoint | undefined;
    // A value without a drawing name counts as no drawing, so the placeholder shows and needDelete
    // is false.
    const place = chosen?.drawingName ? chosen : undefined;
    const choose = async () => {
      const relevantData = { needDelete: !!place };
      change(await choosePlace({ on: 'drawing', record: 'measurement', place, navigation, relevantData }));
    };
    return (
      <DetailLinkRow
        title={t('图纸选择')}
        content={place?.drawingName}
        placeholder={t('请选择图纸')}
        bottomSeparator="indent"
        onPress={() => void choose()}
      />
    );
  },
  convert: (value) => {
    const { drawingKdocFileId, drawingName } = value as DrawingPoint;
    return drawingKdocFileId ? { drawingKdocFileId, drawingName, docType: 1 } : null;
  },
});

/** The element of a model from which the measurement was started. It isn't shown on the page. */
const element = (value?: ModelElement): Field => ({
  dataKey: 'element',
  value,
  // Nothing to draw: the field exists so that the element is saved with the bill and can narrow
  // the items.
  render: () => null,
  // The element exists in only one building, so a change of the building removes it.
  convertProps: (field, { buildingId }) => {
    const { buildingId: own } = (field.value ?? {}) as ModelElement;
    // Both ids must be known for a mismatch to count, so the element survives while no building is
    // chosen. The value is cleared by assignment, without going through a change.
    if (own && buildingId && !sameId(own, buildingId as Id)) field.value = undefined;
    return {};
  },
  convert: (chosen) => {
    const { kdocFileId, elementId, elementName } = chosen as ModelElement;
    return { kdocFileId, elementId, elementName };
  },
});

/** Lets the user select the items for the chosen works. */
async function chooseItems(
  form: Form,
  navigation: Navigator,
  selectedItems: readonly ChosenItem[],
  elementTypeId?: Id,
): Promise<void> {
  // Read when the chooser opens, so it is the works in the form at that moment. Without them
  // nothing is requested.
  const partialId = (form.find('partial')?.value as Works | undefined)?.id;
  if (!partialId) return Toast.info(t('未选择分部分项'), 2);
  Toast.loading();
  try {
    const chosenElement = form.find('element')?.value as ModelElement | undefined;
    // The element's family is looked up alongside the catalogue. A failed lookup gives undefined
    // instead of rejecting, so it can't keep the items from being offered.
    const [reply, type] = await Promise.all([
      getMeasurementItems(),
      chosenElement && getIntegrationElementType(chosenElement),
    ]);
    // The family found for the element goes before the one the measurement was started with, and
    // without either no family is passed.
    const contents = contentsOf(reply?.data ?? [], partialId, type?.elementTypeId ?? elementTypeId);
    if (!contents.length) return Toast.info(t('未获取到测量细项'), 2);
    Toast.hide();
    const items = form.find('items');
    // Runs when the user confirms on the list page. fetchStandards gets the ids of the confirmed
    // items straight away and isn't awaited here.
    const callback = (chosen: ChosenItem[]) => {
      if (items) form.change(items, chosen);
      fetchStandards(chosen.map(({ id }) => id));
    };
    storage.pushNext(navigation, 'MeasurementItemListPage', {
      contents,
      selectedItems,
      callback,
    } satisfies ItemListParams);
  } catch (error) {
    logError('items of a measurement', error);
    Toast.fail(t('未获取到测量细项'), 2);
  }
}

interface ItemsRowProps {
  chosen: readonly ChosenItem[];
  onAdd: () => void;
  onChange: (items: readonly ChosenItem[]) => void;
}

/**
 * The add button and automatic opening both lead to onAdd. Deleting a tag removes that very object
 * from the list, so the remaining items keep their order.
 */
function ItemsRow({ chosen, onAdd, onChange }: ItemsRowProps) {
  useOpening(onAdd);
  return (
    <RequiredStarView showStar style={styles.items}>
      <View style={styles.head}>
        <AppText style={styles.title}>{t('实测细项')}</AppText>
        <Pressable
          role="button"
          aria-label={t('添加实测细项')}
          style={({ pressed }) => [styles.add, { borderColor: AppTheme.primaryColor }, pressed && styles.pressed]}
          onPress={onAdd}
        >
          <AppText style={[styles.link, { color: AppTheme.primaryColor }]}>{`+ ${t('添加')}`}</AppText>
        </Pressable>
      </View>
      <DeletableTagsView
        dataList={[...chosen]}
        getText={({ name }: ChosenItem) => name ?? ''}
        onDelete={(item: ChosenItem) => onChange(chosen.filter((one) => one !== item))}
      />
    </RequiredStarView>
  );
}

const items = (form: Form, navigation: Navigator, elementTypeId?: Id): Field => ({
  dataKey: 'items',
  opensAutomatically: true,
  props: { title: t('实测细项'), required: true },
  render: (field, change) => {
    const chosen = (field.value ?? []) as ChosenItem[];
    const choose = () => void chooseItems(form, navigation, chosen, elementTypeId);
    return <ItemsRow chosen={chosen} onAdd={choose} onChange={(left) => change(left)} />;
  },
  convert: (value) => {
    const chosen = value as ChosenItem[];
    // The bill names these properties itemId and itemName. An emptied list gives null, not an
    // empty array.
    return chosen.length ? { items: chosen.map(({ id, name }) => ({ itemId: id, itemName: name })) } : null;
  },
});

/** The fields that describe a measurement. */
export const basicFields = (form: Form, navigation: Navigator, before: StartValues = {}): Field[] => [
  checkType(before.checkType),
  element(before.relevantModel),
  area(before),
  partial(form, navigation, before.selectedPartial),
  drawing(navigation, before.relevantBlueprint),
  items(form, navigation, before.selectedElementType?.elementTypeId),
];

const styles = StyleSheet.create({
  link: { fontSize: font.value },
  items: { paddingBottom: 8, backgroundColor: color.row },
  head: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.row,
  },
  title: { color: color.text, fontSize: font.title },
  add: { minHeight: size.target, justifyContent: 'center', paddingHorizontal: 16, borderWidth: 1, borderRadius: 22 },
  pressed: { backgroundColor: color.line },
});
