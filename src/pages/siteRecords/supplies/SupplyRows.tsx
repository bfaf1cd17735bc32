/*
 * Edits the goods of a supply form as rows with a type, a count and a unit. The form owns the
 * rows: the component draws them and answers each edit by handing a new array to onChange. Counts
 * stay as typed while the user edits; the field converts them for the form's result and checks
 * completeness on the converted rows.
 */
import { useRef } from 'react';
import { Image, Keyboard, Pressable, StyleSheet, TextInput, View } from 'react-native';
import { t } from '#/core/i18n';
import { withPoint } from '#/core/punctuation';
import { color, font, maxFontScale, size, space } from '#/core/tokens';
import { loadMissingChoices, useChoices } from '#/forms/choices/useChoices';
import { usePressWhileLoading } from '#/forms/choices/usePressWhileLoading';
import type { Field } from '#/forms/engine';
import { getAntiEpidemicSuppliesDict, type SupplyRow as SupplyLine } from '#/services/siteRecords/healthRecords';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { loadIcon } from '#/widgets/icons/icons';
import { Toast } from '#/widgets/overlay/Toast';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';

export interface SupplyRow extends SupplyLine {
  /** Unique within the form. */
  key: number;
  /**
   * Text as typed, possibly with a decimal comma. Absent until the user enters something.
   */
  count?: string;
}

/**
 * A missing count gives NaN and an empty one gives 0, so both fail, as do zero and negative
 * numbers. A decimal comma also gives NaN, so the count must be converted first.
 */
const isComplete = ({ suppliesCode, count }: SupplyRow): boolean => !!suppliesCode && Number(count) > 0;

/**
 * Takes the highest key plus one: keys 0 and 4 give 5. The extra 0 keeps Math.max from returning
 * -Infinity for an empty list.
 */
const emptyRow = (rows: readonly SupplyRow[]): SupplyRow => ({ key: Math.max(0, ...rows.map(({ key }) => key)) + 1 });

interface ButtonProps {
  icon: string;
  label: string;
  tint: string;
  onPress: () => void;
}

/**
 * The label names the button for screen readers, since it shows only an icon. The pressable area
 * is sized separately from the coloured circle inside it.
 */
const RoundButton = ({ icon, label, tint, onPress }: ButtonProps) => (
  <Pressable role="button" aria-label={label} style={styles.target} onPress={onPress}>
    <View style={[styles.round, { backgroundColor: tint }]}>
      <Image source={loadIcon(icon)} style={styles.icon} tintColor={color.white} />
    </View>
  </Pressable>
);

interface Props {
  rows: readonly SupplyRow[];
  onChange: (rows: SupplyRow[]) => void;
}

/** The goods that came in or were handed out, with a row for each type. */
function SupplyRows({ rows, onChange }: Props) {
  const kinds = useChoices([], getAntiEpidemicSuppliesDict);
  /** The row on which the user tapped before the types were loaded. */
  const early = useRef<number>(undefined);
  // Looks the row up again by its key, because it may have been edited or removed since the tap.
  // If it is gone, nothing opens.
  const pressEarly = usePressWhileLoading(kinds.state, kinds.list.length > 0, () => {
    const row = rows.find(({ key }) => key === early.current);
    if (row) choose(row);
  });
  // Matches by object identity, so the row must come from the current array. An outdated object
  // would match nothing and the edit would be lost.
  const change = (row: SupplyRow, changes: Partial<SupplyRow>) =>
    onChange(rows.map((one) => (one === row ? { ...row, ...changes } : one)));
  // Opens the list of types only once there is something to choose. Before that, a tap is
  // remembered during loading, starts another load after a failure, or explains that the list is
  // empty.
  const choose = (row: SupplyRow) => {
    Keyboard.dismiss();
    if (kinds.state === 'loading') {
      // The key is stored rather than the row, since every edit replaces the row object.
      early.current = row.key;
      return pressEarly();
    }
    if (kinds.state === 'failed') return loadMissingChoices();
    if (!kinds.list.length) return Toast.info(t('暂无数据，请联系管理人员添加。'));
    // Gives -1 for a row that has no type yet.
    const chosen = kinds.list.findIndex(({ code }) => code === row.suppliesCode);
    // Code, name and unit are set together, so the unit shown belongs to the chosen type.
    SelectActionSheet.show(t('选择'), [...kinds.list], chosen, ({ code, name, unit }) =>
      change(row, { suppliesCode: code, suppliesName: name, suppliesUnit: unit }),
    );
  };
  // Puts the new row directly below the pressed one: adding at the first of keys 0 and 1 gives 0,
  // 2, 1. Keys therefore do not follow the display order.
  const add = (row: SupplyRow) => onChange(rows.flatMap((one) => (one === row ? [one, emptyRow(rows)] : [one])));
  const remove = (row: SupplyRow) => {
    const take = () => {
      const left = rows.filter((one) => one !== row);
      // The table keeps at least one row, because the add button sits in a row. The replacement
      // gets a new key, so React mounts it afresh.
      onChange(left.length ? left : [emptyRow(rows)]);
    };
    // A row with neither type nor count has nothing to lose and goes without a question.
    if (!row.suppliesCode && !row.count) return take();
    ActionModal.alertConfirm(t('是否确定删除本条记录？'), t('删除后数据不可恢复'), undefined, {
      text: t('确定'),
      onPress: take,
    });
  };
  const notThere = { loading: t('加载中...'), failed: t('加载失败，点击重试'), loaded: '', given: '' };
  // The empty texts for 'loaded' and 'given' fall through to the hint that the field is required.
  const nothing = notThere[kinds.state] || t('必填项');
  return (
    <View>
      <View style={[styles.row, styles.head]}>
        <AppText style={[styles.title, styles.first]}>{t('物品名称')}</AppText>
        <AppText style={[styles.title, { width: COUNT }]}>{t('数量')}</AppText>
        <AppText style={[styles.title, { width: UNIT }]}>{t('单位')}</AppText>
        <AppText style={[styles.title, { width: ACTIONS }]}>{t('操作')}</AppText>
      </View>
      {rows.map((row, index) => (
        <View key={row.key} style={styles.row}>
          <Pressable
            role="button"
            aria-label={`${row.suppliesName || nothing} ${t('物品名称{{row}}', { row: index + 1 })}`}
            style={styles.kind}
            onPress={() => choose(row)}
          >
            <AppText numberOfLines={3} style={[styles.text, !row.suppliesName && styles.hint]}>
              {row.suppliesName || nothing}
            </AppText>
            <Image source={loadIcon('icon_gray_trangle_down')} style={styles.arrow} />
          </Pressable>
          <TextInput
            aria-label={t('数量{{row}}', { row: index + 1 })}
            style={[styles.count, styles.text]}
            value={row.count ?? ''}
            placeholder={t('请输入')}
            placeholderTextColor={color.hint}
            keyboardType="decimal-pad"
            maxLength={9}
            maxFontSizeMultiplier={maxFontScale}
            onChangeText={(count) => change(row, { count })}
          />
          <AppText style={[styles.unit, styles.text]}>{row.suppliesUnit}</AppText>
          <View style={styles.actions}>
            <RoundButton
              icon="icon_data_type_sub"
              label={t('删除一行')}
              tint={color.errorText}
              onPress={() => remove(row)}
            />
            <RoundButton
              icon="icon_module_create_white"
              label={t('增加一行')}
              tint="#1677C4"
              onPress={() => add(row)}
            />
          </View>
        </View>
      ))}
    </View>
  );
}

const ROUND = 24;
/** The widths of the columns after the first one. */
const [COUNT, UNIT, ACTIONS] = [92, 54, 2 * size.target];

/**
 * Starts with one blank row, which has no type or count, so an untouched form is refused.
 */
export const suppliesField = (): Field => ({
  dataKey: 'rows',
  value: [{ key: 0 }],
  render: (field, change) => <SupplyRows rows={field.value as SupplyRow[]} onChange={(rows) => change(rows)} />,
  // Works on copies, so the text in the input is not rewritten during typing: '2,5' stays visible
  // while the result holds '2.5'.
  convert: (rows) => ({ rows: (rows as SupplyRow[]).map((row) => ({ ...row, count: withPoint(row.count ?? '') })) }),
  // One incomplete row refuses the whole list. Without converted rows there is nothing to check
  // and the field passes.
  valid: (converted) =>
    ((converted?.rows ?? []) as SupplyRow[]).every(isComplete)
      ? undefined
      : t('请先将每一条数据填写完整，或者删除后不填写数据！'),
});

/**
 * Header and rows take their widths from the same constants, which keeps the columns aligned; the
 * first column fills the remaining space.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.row,
    paddingRight: space.card,
    backgroundColor: color.row,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  head: { minHeight: size.target, backgroundColor: color.page },
  title: { color: color.textSecond, fontSize: font.body, fontWeight: 'bold', textAlign: 'center' },
  kind: { flex: 1, minHeight: size.target, flexDirection: 'row', alignItems: 'center', gap: 4 },
  first: { flex: 1, textAlign: 'left' },
  count: { width: COUNT, minHeight: size.target, textAlign: 'center' },
  unit: { width: UNIT, textAlign: 'center' },
  text: { flexShrink: 1, color: color.text, fontSize: font.value },
  hint: { color: color.hint },
  arrow: { width: 11, height: 11 },
  actions: { width: ACTIONS, flexDirection: 'row' },
  target: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  round: { width: ROUND, height: ROUND, borderRadius: ROUND / 2, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 14, height: 14 },
});
