import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import type { HazardItem as CatalogueItem } from '#/services/bills';
import { getSafetyLurkingPerilItemBatch } from '#/services/safety';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { useEditableValue } from '#/widgets/useEditableValue';
import { ChoiceRow, type ChoiceRowProps } from '../choices/ChoiceRow';
import { ItemBlocksView } from '../choices/ItemBlocksView';
import { useChoices } from '../choices/useChoices';
import { type FieldViewProps, useOpening, usePublish } from '../engine';
import { type Coded, loadDictionary, loadHazardItems, loadHazardTypes } from '../requests';
import { DetailLinkRow } from '../rows/DetailLinkRow';
import { repeatedTopic, useFirstStandards } from '../standards';
import { kindOfHazards } from './kindOfHazards';

/** A check item of a hazard. Stored bills may contain only its id and name. */
type HazardItem = Partial<CatalogueItem>;

interface ItemsProps {
  title?: string;
  selectedList: readonly HazardItem[];
  /** The name of a hazard type. Only its items are offered. */
  type?: string;
  /** Shown in the row once items are chosen. */
  chosenText?: string;
  placeholder?: string;
  /** The service that has the items, for patrols other than safety patrols. */
  service?: string;
  showStar?: boolean;
  editable?: boolean;
  /** Returns why these items can't be combined. The former choice is kept then. */
  refuse?: (items: readonly HazardItem[]) => string | undefined;
  selectCallback?: (items: HazardItem[]) => void;
  navigation?: MaybeNavigator;
}

const isBare = (item: HazardItem) => Object.keys(item).length === 2;

const shortName = ({ name = '' }: HazardItem) => (name.length > 20 ? `${name.slice(0, 20)}...` : name);

/** Replaces items that have only an id and a name by their full catalogue records. */
function useFullItems(items: readonly HazardItem[], service?: string): HazardItem[] {
  const [catalogue, setCatalogue] = useState<HazardItem[]>([]);
  const isNeeded = items.some(isBare);
  useEffect(() => {
    if (isNeeded) loadHazardItems(service).then(setCatalogue, (error) => logError('hazard items', error));
  }, [isNeeded, service]);
  return items.map(
    (item) => catalogue.find(({ id, name }) => isBare(item) && sameId(id, item.id) && name === item.name) ?? item,
  );
}

/** The check items of a hazard type. */
function SafetyCheckItemsView({ title = t('检查项'), showStar = true, editable = true, ...props }: ItemsProps) {
  const { selectedList: items, type, service, selectCallback, navigation } = props;
  const { placeholder = t('必填项'), chosenText = t('全部隐患项目') } = props;
  const publish = usePublish();
  useFirstStandards(PSK_STD_DATA.SAFETY.DATA, items, () => getSafetyLurkingPerilItemBatch(items, service));
  const change = (next: HazardItem[]) => {
    const { DATA } = PSK_STD_DATA.SAFETY;
    const isSame = next.length === items.length && next.every(({ id }) => items.some((item) => sameId(item.id, id)));
    selectCallback?.(next);
    publish(isSame ? repeatedTopic(DATA) : DATA, next);
  };
  const take = (chosen: HazardItem[]) => {
    const refusal = props.refuse?.(chosen);
    if (refusal) Toast.info(refusal);
    else change(chosen);
  };
  const choose = () => {
    Keyboard.dismiss();
    storage.pushNext(navigation, 'SafetyPointListPage', {
      selectedList: items,
      isSelectPage: true,
      callback: take,
      type,
      service,
      title,
    });
  };
  useOpening(() => items.length || choose());
  return (
    <>
      <DetailLinkRow
        title={title}
        placeholder={items.length ? chosenText : placeholder}
        showStar={showStar}
        topSeparator="full"
        bottomSeparator={items.length ? 'none' : 'indent'}
        hideArrow={!editable}
        onPress={editable ? choose : undefined}
      />
      {items.length > 0 && (
        <ItemBlocksView
          items={items}
          getText={shortName}
          onBlockClick={(item) => storage.pushNext(navigation, 'SafetyStandardsPage', { ...item, service })}
          onDelete={editable ? (deleted) => change(items.filter(({ id }) => !sameId(id, deleted.id))) : undefined}
        />
      )}
    </>
  );
}

export interface Defect {
  typeData?: Coded | null;
  selectedList?: readonly HazardItem[] | null;
  /** The type was derived from the items. */
  isTypeFound?: boolean;
}

interface Props extends FieldViewProps<Defect>, Defect {
  /** Props of the row with the type. */
  mainProps?: Omit<ChoiceRowProps<Coded>, 'selectCallback'> & { dicKey?: string };
  /** Props of the row with the items. */
  subProps?: Partial<ItemsProps>;
  /** Whether the field has a row for items. */
  enableSub?: boolean;
  /** Lets the user choose items first. The type is then derived from them. */
  findsType?: boolean;
  navigation?: MaybeNavigator;
}

/** A hazard type and its check items. */
export function SafetyDefectSelectView({ mainProps = {}, subProps, enableSub = true, navigation, ...props }: Props) {
  const { dicKey, dataList = [], ...typeProps } = mainProps;
  const load = () => (dicKey ? loadDictionary(dicKey) : loadHazardTypes());
  const types = useChoices(dataList, dataList.length ? undefined : load);
  const given = props.value ?? { typeData: props.typeData ?? mainProps.value, selectedList: props.selectedList };
  const [{ typeData, selectedList, isTypeFound }, setShown, latest] = useEditableValue<Defect>(given);
  const [refused, setRefused] = useState(0);
  const change = (next: Defect, isAutomatic?: boolean) => {
    const value = { ...latest.current, ...next };
    setShown(value);
    props.selectCallback?.(value, props.forceUpdate, isAutomatic);
  };
  const items = useFullItems(selectedList ?? [], subProps?.service);
  const typeOf = (chosen: readonly HazardItem[]) => {
    const kind = kindOfHazards(chosen);
    return types.list.find(({ name }) => kind && name === kind);
  };
  const found = props.findsType && !typeData?.code ? typeOf(items) : undefined;
  // biome-ignore lint/correctness/useExhaustiveDependencies: run only when the type changes
  useEffect(() => {
    if (found) change({ typeData: found, isTypeFound: true }, true);
  }, [found]);
  /** Keeps the items of the new type and asks the user before it removes the others. */
  const chooseType = (type: Coded | undefined) => {
    // A stored item whose catalogue record is not loaded belongs to the former type.
    const typeNameOf = (item: HazardItem) => (isBare(item) ? typeData?.name : item.type);
    const isOther = (item: HazardItem) =>
      typeNameOf(item) !== type?.name && types.list.some(({ name }) => name === typeNameOf(item));
    const fitting = items.filter((item) => !isOther(item));
    const take = () => change({ typeData: type, selectedList: fitting, isTypeFound: false });
    const lost = items.filter((item) => !fitting.includes(item)).map(({ name }) => name);
    if (!lost.length) return take();
    const keep = { onPress: () => setRefused((count) => count + 1) };
    ActionModal.alertConfirm(t('以下检查项不属于该类型，将被移除'), lost.join('\n'), keep, {
      text: t('移除'),
      onPress: take,
    });
  };
  return (
    <>
      <ChoiceRow<Coded>
        // A new key resets the row to the former type.
        key={refused}
        title={t('隐患类型')}
        {...typeProps}
        keyOf={({ code }) => code}
        choices={types}
        staysClosed={props.findsType || !!typeData?.name}
        value={typeData}
        selectCallback={(type, _force, isAutomatic) =>
          isAutomatic ? change({ typeData: type }, true) : chooseType(type)
        }
      />
      {enableSub && (props.findsType || !!typeData?.name) && (
        <SafetyCheckItemsView
          navigation={navigation}
          {...subProps}
          type={isTypeFound ? undefined : typeData?.name}
          selectedList={items}
          // A derived type changes with its items. If the list does not contain their type, the user chooses one.
          selectCallback={(chosen) => {
            const kind = kindOfHazards(chosen);
            const isOther = latest.current.isTypeFound && kind && kind !== kindOfHazards(items);
            change({ selectedList: chosen, ...(isOther && { typeData: typeOf(chosen) }) });
          }}
        />
      )}
    </>
  );
}
