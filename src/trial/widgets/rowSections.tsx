/*
 * Renders list rows and dropdowns with fixed sample data, so that their states can be seen side by
 * side. The stepper's count is the only state held here. The list at the end hands over the
 * components themselves, so that count starts at 3 whenever `Rows` is mounted.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Toast } from '../../widgets/overlay/Toast';
import { DateGroupHeaderView } from '../../widgets/rows/DateGroupHeaderView';
import { FilterSelectView } from '../../widgets/rows/FilterSelectView';
import { InputListRow } from '../../widgets/rows/InputListRow';
import { NumberStepperRow } from '../../widgets/rows/NumberStepperRow';
import { QRNListRow } from '../../widgets/rows/QRNListRow';
import type { GallerySection } from './section';

/**
 * Serves as a detail, a switch title and an option name, to show how each copes with a text that
 * may not fit.
 */
const longText = '滨江花园一期3号楼地下室外墙防水层施工质量专项检查记录及整改情况说明';
const pressed = () => Toast.info('已按下', 1);

function Rows() {
  // `setCount` goes straight to `onItemUpdate`, so the number that the stepper reports becomes its
  // next `value`.
  const [count, setCount] = useState(3);
  return (
    <View>
      <QRNListRow.Item title="版本信息" detail="5.1.2" topSeparator="full" bottomSeparator="indent" onPress={pressed} />
      <QRNListRow.Item
        title="检查部位"
        detail={longText}
        numberOfLines={1}
        bottomSeparator="indent"
        onPress={pressed}
      />
      <QRNListRow.Item title="说明" detail={longText} hideArrow bottomSeparator="full" />
      <QRNListRow.Item title="禁用" detail="不可按下" disabled bottomSeparator="full" />
      <QRNListRow.SwitchItem title="仅在无线网络下载" onValueChange={pressed} bottomSeparator="indent" />
      <QRNListRow.SwitchItem title={longText} switchValue onValueChange={pressed} bottomSeparator="full" />
      <InputListRow title="姓名" placeholder="请输入" />
      <InputListRow title="面积" content="120" extraText="平方米" keyboardType="numeric" />
      <InputListRow title="只读" content="张工" editable={false} />
      <NumberStepperRow title="人数" extTitle="人" value={count} min={1} max={20} onItemUpdate={setCount} />
      <DateGroupHeaderView text="2026-01-01" />
      <DateGroupHeaderView text="" />
    </View>
  );
}

/**
 * The index serves as both `id` and `value`: the third option is 2 in both, and choosing it in the
 * first dropdown shows "2".
 */
const segments = ['一标段', '二标段', longText].map((name, id) => ({ id, name, value: id }));

/**
 * The second dropdown spreads each option into a copy before adding `selected`, so the shared
 * `segments` stay unmarked for the first one.
 */
const Filters = () => (
  <View>
    <FilterSelectView item={{ dataList: segments }} onItemChange={({ value }) => Toast.info(String(value))} />
    <FilterSelectView
      item={{ dataList: segments.map((choice) => ({ ...choice, selected: choice.id === 2 })) }}
      onItemChange={pressed}
    />
    <FilterSelectView item={{ placeholder: '没有选项' }} onItemChange={pressed} />
  </View>
);

export const rowSections: GallerySection[] = [
  { title: '列表行', Content: Rows },
  { title: '下拉选择', Content: Filters },
];
