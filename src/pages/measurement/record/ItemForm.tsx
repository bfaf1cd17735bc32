/*
 * Draws the form for one item on top of a shared `ItemInput`. Each part reads its own slice
 * through `useSyncExternalStore` and writes back through the input's setters, which judge the
 * readings and then notify the subscribers. A single `CellFocus` is shared by the area blocks, the
 * reading bar and the Bluetooth events, so typed and measured readings agree on the current field.
 * Nothing is sent from here: saving comes in through `actions`, and `isSending` only informs the
 * question asked on leaving.
 */
import { useCallback, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { KeyboardAvoidingView, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, column, font, maxFontScale, radius, size, space } from '#/core/tokens';
import { type FormNavigation, leaveQuestions, useLeaveQuestion } from '#/forms/engine';
import { ImageChooserView } from '#/media/ImageChooserView';
import { on } from '#/platform/events';
import { FootBar, type RecordAction } from '#/records';
import { WaterMarkManager } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';
import { ActionInputModal } from '#/widgets/dialogs/ActionInputModal';
import { WindowList } from '#/widgets/lists/WindowList';
import { Toast } from '#/widgets/overlay/Toast';
import { averageType, isMissing, needsDesignValue, readingsOfAverage } from '../judging';
import { AreaBlock } from './AreaBlock';
import { CellFocus } from './cellFocus';
import type { DeviceReading } from './deviceReading';
import { type ItemInput, MOST_AREAS } from './ItemInput';
import { ReadingBar } from './ReadingBar';
import { removeAreas } from './removeAreas';
import { standardText } from './StandardRules';
import { showStandard } from './showStandard';
import { numberKeys, typedNumber } from './typedNumber';

/**
 * The function is called without `WaterMarkManager` in front of it, so it must not rely on `this`.
 */
const { getQualityMeasurementWatermarkSetting } = WaterMarkManager;

/** The target value from the plans, with which readings are compared. */
function DesignValue({ input }: { input: ItemInput }) {
  // The snapshot is the value itself, so a notification about a reading or a photo doesn't redraw
  // this field.
  const value = useSyncExternalStore(input.subscribe, () => input.designValue);
  return (
    <View style={styles.row}>
      <AppText style={styles.rowTitle}>{t('设计值')}</AppText>
      <TextInput
        aria-label={t('设计值')}
        {...numberKeys}
        value={String(value ?? '')}
        autoFocus={isMissing(value)}
        placeholder={t('必填项')}
        placeholderTextColor={color.hint}
        maxLength={12}
        maxFontSizeMultiplier={maxFontScale}
        style={styles.design}
        onChangeText={(text) => {
          // Text for which `typedNumber` returns undefined is dropped, and the controlled field
          // goes on showing the stored value. An accepted value judges the points of all areas
          // again, because their verdicts depend on it.
          const typed = typedNumber(text);
          if (typed !== undefined) input.setDesignValue(typed);
        }}
      />
      <AppText style={styles.unit}>{input.item.standard?.unit}</AppText>
    </View>
  );
}

/** Asks for the number of areas. */
const askAmount = (input: ItemInput) => {
  // Runs when the dialog is confirmed. Blank text leaves the number of areas as it is, without a
  // message.
  const set = (text: string) => {
    if (!text.trim()) return;
    // `parseInt` stops at the first character that isn't a digit: "12.7" gives 12, while "abc"
    // gives NaN.
    const amount = Number.parseInt(text, 10);
    // The range is tested positively and then negated, so that NaN is refused as well. Testing for
    // `amount < 1 || amount > MOST_AREAS` would let it through, as both comparisons are false for
    // NaN.
    if (!(amount >= 1 && amount <= MOST_AREAS)) return Toast.info(t('请输入0~100之间的整数'), 2);
    // Areas are cut from the end. With 5 areas and an amount of 3, the last two are handed to
    // `removeAreas`; with an amount of 8, the slice is empty. The number changes only when the
    // callback runs.
    removeAreas(input.areas.slice(amount), () => input.setAmount(amount));
  };
  const amount = String(input.areas.length);
  ActionInputModal.showConfirm(
    t('设置测区数'),
    t('请输入0~100之间的整数'),
    undefined,
    { onPress: (_event, text) => set(text) },
    amount,
    '',
    true,
  );
};

function Photos({ input }: { input: ItemInput }) {
  // The input replaces this array instead of changing it, also when uploaded versions take the
  // place of local photos. A change inside the same array would not redraw the photos.
  const files = useSyncExternalStore(input.subscribe, () => input.files);
  return (
    <View style={styles.photos}>
      <AppText style={styles.rowTitle}>{t('现场照片')}</AppText>
      <ImageChooserView
        role="group"
        aria-label={t('现场照片')}
        files={files}
        needUpload
        needLoading={false}
        watermarkSetting={getQualityMeasurementWatermarkSetting()}
        onChange={(chosen) => input.setFiles(chosen as typeof files)}
      />
    </View>
  );
}

interface Props {
  /**
   * Must stay the same object while the form is mounted, since `CellFocus` is created only once,
   * with the first input.
   */
  input: ItemInput;
  navigation: FormNavigation;
  /** Whether the readings are being sent. */
  isSending: () => boolean;
  actions: readonly RecordAction[];
}

/** The form for the readings of an item: its standard, a block for each area, and photos. */
export function ItemForm({ input, navigation, isSending, actions }: Props) {
  const { item } = input;
  // A new reading changes the entry's `area` in place and leaves this array alone, so typing
  // doesn't redraw the whole form. Adding or removing areas replaces the array and does.
  const areas = useSyncExternalStore(input.subscribe, () => input.areas);
  // The initializer runs once, so the focus survives redraws. The second argument is the number of
  // readings for each point: `readingsOfAverage` if the item is judged by an average, otherwise 1.
  const [focus] = useState(() => new CellFocus(input, item.judgeType?.code === averageType ? readingsOfAverage : 1));
  // `isChanged` is a function because readings don't redraw this form. A plain boolean would keep
  // the value of the last redraw, and the question about unsaved readings could be missed.
  const leaving = useMemo(
    () => ({ isChanged: () => input.isChanged, isSending, markFinished: () => input.markUnchanged() }),
    [input, isSending],
  );
  useLeaveQuestion(leaving, navigation, leaveQuestions.unsaved);

  // The key finds the area, while the index is its present position. After the first of three
  // areas is removed, keys 2 and 3 remain, now at indexes 0 and 1. The callback keeps its
  // identity, so that a redraw of the form gives the list the same `render`.
  const render = useCallback(
    ({ key }: { key: string }, index: number) => (
      <View style={styles.width}>
        <AreaBlock {...{ input, focus, index }} areaKey={key} />
      </View>
    ),
    [input, focus],
  );
  useEffect(() => {
    focus.focusFirstMissing();
    const stops = [
      on('BleDataUpdate', (reading) => focus.enterReading(reading as DeviceReading)),
      // The user had to leave the field to connect a device, so focus a field again.
      on('BleStateChange', (isConnected) => isConnected && !focus.current && focus.focusFirstMissing()),
    ];
    // Without this, a device would go on entering readings into a form that has been closed.
    return () => {
      for (const stop of stops) stop();
    };
  }, [focus]);
  const unit = item.standard?.unit;
  // The reading bar and the actions stand outside the list, so they stay in view while the areas
  // scroll, and the padding lifts them above the keyboard.
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <View style={styles.width}>
        <View style={[styles.band, { backgroundColor: AppTheme.primaryColor }]}>
          <View style={styles.fill}>
            <AppText numberOfLines={1} style={styles.name}>
              {item.name}
            </AppText>
            <AppText style={styles.range}>{standardText(item).trim()}</AppText>
          </View>
          <Pressable role="button" style={styles.standard} onPress={() => showStandard(item)}>
            <AppText style={styles.standardText}>{t('标准说明')}</AppText>
          </Pressable>
        </View>
      </View>
      <WindowList
        entries={areas}
        render={render}
        initialCount={4}
        hasFields
        style={styles.fill}
        header={
          <View style={styles.width}>
            {needsDesignValue(item) && <DesignValue input={input} />}
            <View style={styles.row}>
              <AppText style={styles.rowTitle}>{`${t('测量记录项')}${unit ? `（${unit}）` : ''}`}</AppText>
              <Pressable
                role="button"
                style={({ pressed }) => [styles.amount, pressed && styles.pressed]}
                onPress={() => askAmount(input)}
              >
                <AppText style={[styles.link, { color: AppTheme.labelTextActionColor }]}>
                  {`${t('测区')} ${areas.length}`}
                </AppText>
              </Pressable>
            </View>
          </View>
        }
        footer={
          <View style={styles.width}>
            {areas.length < MOST_AREAS && (
              <Pressable
                role="button"
                style={({ pressed }) => [styles.add, pressed && styles.pressed]}
                onPress={() => input.setAmount(areas.length + 1)}
              >
                <AppText style={[styles.link, { color: AppTheme.primaryColor }]}>{`+ ${t('测区')}`}</AppText>
              </Pressable>
            )}
            <Photos input={input} />
          </View>
        }
      />
      <ReadingBar {...{ input, focus }} />
      <FootBar column="reading" actions={actions} />
    </KeyboardAvoidingView>
  );
}

/**
 * `width` is shared by the header, the area blocks and the footer, so they line up in one centred
 * column on wide screens.
 */
const styles = StyleSheet.create({
  link: { fontSize: font.value },
  fill: { flex: 1 },
  width: { width: '100%', maxWidth: column.reading, alignSelf: 'center' },
  band: { minHeight: 78, flexDirection: 'row', alignItems: 'center', gap: 12, paddingLeft: space.row },
  name: { color: color.white, fontSize: 24 },
  range: { color: color.white, fontSize: font.body },
  standard: {
    minHeight: size.target,
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderTopLeftRadius: 22,
    borderBottomLeftRadius: 22,
    backgroundColor: 'rgba(255, 255, 255, 0.25)',
  },
  standardText: { color: color.white, fontSize: font.value },
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.row,
    borderBottomWidth: 1,
    borderColor: color.lineDay,
    backgroundColor: color.row,
  },
  rowTitle: { flex: 1, color: color.text, fontSize: font.title },
  design: {
    width: 120,
    minHeight: 48,
    paddingHorizontal: 8,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    fontSize: 20,
    textAlign: 'right',
  },
  unit: { color: color.textSecond, fontSize: font.value },
  amount: { minHeight: size.target, justifyContent: 'center', paddingHorizontal: 8 },
  pressed: { backgroundColor: color.line },
  add: { minHeight: 52, alignItems: 'center', justifyContent: 'center', backgroundColor: color.white },
  photos: { gap: 8, marginTop: 10, paddingHorizontal: space.row, paddingVertical: 12, backgroundColor: color.row },
});
