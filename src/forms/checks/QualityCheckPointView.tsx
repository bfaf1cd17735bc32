/*
 * Form field for a quality check point that the user types or picks on the catalogue page. Both
 * ways end in report, which compares the text with the last known entry, hands the result to the
 * form and publishes the entry for the fields that depend on its standard. The form value has only
 * id, name and path; the fuller record stays in the picked state, and the loader given to
 * useFirstStandards completes it. Opening the catalogue needs a business type, either given or
 * loaded from the building.
 */
import { useState } from 'react';
import { Image, Keyboard, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { loadCheckpoints } from '#/choosers/checkpoints';
import { StandardsLink } from '#/choosers/trees/StandardsLink';
import { PSK_STD_DATA } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { color, font, maxFontScale, size, space } from '#/core/tokens';
import type { Checkpoint } from '#/services/quality';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import { RequiredStarView } from '#/widgets/RequiredStarView';
import { SeparatorItem } from '#/widgets/rows/SeparatorItem';
import { useEditableValue } from '#/widgets/useEditableValue';
import { type FieldViewProps, useOpening, usePublish } from '../engine';
import { loadBuilding } from '../requests';
import { repeatedTopic, useFirstStandards } from '../standards';

/** A check point. Entries of the catalogue also contain their standard. */
interface CheckPoint extends Partial<Checkpoint> {
  /** 0 for text that the user typed, which is no entry of the catalogue. */
  id?: Id;
  fullPath?: string;
}

interface Props extends FieldViewProps<CheckPoint> {
  title?: string;
  showStar?: boolean;
  /** Only text can be entered; the catalogue can't be opened. */
  hideArrow?: boolean;
  editable?: boolean;
  /** Selects the catalogue. If it is missing, the building's own type is loaded. */
  businessTypeId?: Id;
  buildingId?: Id;
  navigation?: MaybeNavigator;
}

/**
 * A failed request is logged and gives undefined, just like a building without a type, so choose
 * handles both in the same way. The toast is hidden in either case.
 */
const buildingType = async (buildingId: Id): Promise<Id | undefined> => {
  Toast.loading('', 10);
  try {
    return (await loadBuilding(buildingId))?.businessTypeId;
  } catch (error) {
    logError(`获取单体数据出错 ${buildingId}`, error);
    return undefined;
  } finally {
    Toast.hide();
  }
};

/** A field for a check point: typed text, or a catalogue entry with its standard. */
export function QualityCheckPointView(props: Props) {
  const { title = t('质检项目'), showStar, hideArrow = false, editable = true, buildingId, navigation } = props;
  const [shown, setShown, latest] = useEditableValue<CheckPoint>(props.value ?? {});
  // Survives edits of the text. With entry 5 named "Crack", typing "Crac" reports id 0 but leaves
  // the entry here, so typing "Crack" again reports id 5 with its standard.
  const [picked, setPicked] = useState<CheckPoint>(shown);
  /** The catalogue entry with the shown name. The form may have set another entry since the user's choice. */
  const known = shown.id && !sameId(shown.id, picked.id) ? shown : picked;
  const publish = usePublish();
  useFirstStandards(PSK_STD_DATA.QUALITY.DATA, [shown], async () => {
    // The answer is matched with the point that is picked when it arrives, not with the one that
    // was asked for. Members the point already has win over the loaded ones, and without a match
    // the point stays as it is.
    const found = await loadCheckpoints(undefined, { checkpointId: shown.id });
    // If the user changes the name and corrects it again, the other fields need the standard.
    setPicked((point) => ({ ...found.find(({ id }) => sameId(id, point.id)), ...point }));
    return found;
  });

  // Takes the new text and the entry to compare it with. isPicked marks a choice from the
  // catalogue page, as opposed to typing.
  const report = (name: string, point: CheckPoint, isPicked = false) => {
    // An entry counts only while the text equals its name exactly. Typed text has no id and never
    // counts.
    const isPoint = !!point.id && point.name === name;
    // All three members are set in both cases, so no id or path of the former entry remains beside
    // typed text.
    const value = isPoint ? { id: point.id, name, fullPath: point.fullPath ?? '' } : { id: 0, name, fullPath: '' };
    // Publish only changes: the other fields already know the standard of the former entry.
    const isOther = !sameId(latest.current.id || 0, value.id);
    setPicked(point);
    // The former id must be read from latest before this call, since the new value replaces it.
    setShown(value);
    props.selectCallback?.(value, props.forceUpdate);
    // Going from entry 5 to typed text publishes one empty record; further typing stays at id 0
    // and publishes nothing. Picking entry 5 while it is shown uses the repeated topic instead.
    if (isOther) publish(PSK_STD_DATA.QUALITY.DATA, [isPoint ? point : {}]);
    else if (isPicked) publish(repeatedTopic(PSK_STD_DATA.QUALITY.DATA), [point]);
  };

  // Serves both a press and the automatic opening. The latter stays silent without a business
  // type, since the user has not asked for the catalogue.
  const choose = async (isAutomatic = false) => {
    Keyboard.dismiss();
    // A missing or zero type falls back to the building, and without a building no request is
    // made.
    const businessTypeId = props.businessTypeId || (buildingId && (await buildingType(buildingId)));
    if (!businessTypeId) {
      if (!isAutomatic) Toast.info(t('请先选择标段、部位'));
      return;
    }
    // Text that is no catalogue entry is passed as it is; otherwise the page gets the fuller
    // record. latest is read after the wait for the building, so text typed meanwhile is included.
    storage.pushNext(navigation, 'CheckPointPage', {
      selectedCheckPoint: latest.current.id ? known : latest.current,
      config: { checkRequirement: false, businessTypeId },
      callback: (point: CheckPoint) => report(point.name ?? '', point, true),
    });
  };

  useOpening(() => void choose(true));

  // Governs the title and the arrow. The text input depends on editable alone, so hideArrow still
  // allows typing.
  const canChoose = editable && !hideArrow;
  return (
    <RequiredStarView showStar={showStar}>
      <View style={[styles.row, canChoose && styles.withArrow]}>
        <Pressable disabled={!canChoose} style={styles.title} onPress={() => void choose()}>
          <AppText style={styles.titleText}>{title || t('检查项')}</AppText>
        </Pressable>
        <TextInput
          aria-label={title || t('检查项')}
          placeholder={t('必填项')}
          placeholderTextColor={color.hint}
          maxFontSizeMultiplier={maxFontScale}
          autoCorrect={false}
          autoCapitalize="none"
          readOnly={!editable}
          style={styles.input}
          value={shown.name ?? ''}
          onChangeText={(name) => report(name, known)}
        />
        {!!shown.id && <StandardsLink node={known} navigation={navigation} />}
        {canChoose && (
          <Pressable
            role="button"
            aria-label={t('选择{{title}}', { title: title.trim() || t('检查项') })}
            style={styles.arrow}
            onPress={() => void choose()}
          >
            <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrowIcon} />
          </Pressable>
        )}
      </View>
      <SeparatorItem type="indent" />
    </RequiredStarView>
  );
}

/**
 * With an arrow the right padding is 14 smaller, because the icon is centred in a box of
 * size.target and brings its own space at the edge.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.row,
    backgroundColor: color.row,
  },
  withArrow: { paddingRight: space.row - 14 },
  title: { minHeight: size.target, justifyContent: 'center' },
  titleText: { color: color.text, fontSize: font.title },
  input: {
    flex: 1,
    minWidth: 100,
    minHeight: size.target,
    marginLeft: 12,
    padding: 0,
    color: color.text,
    fontSize: font.value,
    textAlign: 'right',
    outlineWidth: 0,
  },
  arrow: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  arrowIcon: { width: 16, height: 16 },
});
