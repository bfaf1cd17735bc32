/*
 * Shows document rows, a folder path, a grid of tags, and check marks with a thumbnail. The file
 * section keeps the tick of one row in state and the tag section keeps the chosen tag; the other
 * samples are fixed. Presses that change no state answer with a short toast.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DocView } from '../../widgets/documents/DocView';
import { FolderBreadcrumbView } from '../../widgets/documents/FolderBreadcrumbView';
import { SelectableGridView } from '../../widgets/documents/SelectableGridView';
import { CheckIcon } from '../../widgets/icons/CheckIcon';
import { ThumbnailImage } from '../../widgets/media/ThumbnailImage';
import { Toast } from '../../widgets/overlay/Toast';
import type { GallerySection } from './section';

/**
 * Returns a handler rather than showing the toast at once, so it can be passed straight to onPress
 * or onMore during render.
 */
const say = (text: string) => () => Toast.info(text, 1);
const longName = '滨江花园一期3号楼地下室外墙防水层施工质量专项检查记录及整改情况说明.docx';

/**
 * Each full name is passed as ext too, and is the row's key, so names must differ. The last one
 * has an extension unlike the common ones before it.
 */
const files = [
  '施工方案.docx',
  '材料清单.xlsx',
  '总平面图.dwg',
  '结构模型.rvt',
  '现场照片.jpg',
  '说明.pdf',
  '其他.abc',
];

/**
 * Only the row with the long name can be ticked. Its onSelect stores the opposite of the value it
 * is handed, so false becomes true and the next press turns it back.
 */
function Files() {
  const [selected, setSelected] = useState(false);
  return (
    <View>
      <DocView onMore={say('更多')}>
        <DocView.DocFolderItemView content="施工资料" time="2026-01-01 09:30" onPress={say('打开')} />
      </DocView>
      <DocView selected={selected} onSelect={(_event, now) => setSelected(!now)} onMore={say('更多')}>
        <DocView.DocFileItemView content={longName} ext={longName} time={Date.now()} onPress={say('打开')} />
      </DocView>
      {files.map((name) => (
        <DocView key={name}>
          <DocView.DocFileItemView content={name} ext={name} time="2026-01-01" />
        </DocView>
      ))}
    </View>
  );
}

const folder = (fileId: number, name: string) => ({ fileId, name });
/**
 * Each step of the path carries dir, the folders at its own level including itself. Ids in the
 * second step are index + 3, so 施工图 gets 3, the same id as the step, and 合同 gets 7.
 */
const path = [
  { ...folder(1, '项目资料'), dir: [folder(1, '项目资料'), folder(2, '公司资料')] },
  {
    ...folder(3, '施工图'),
    dir: ['施工图', '竣工图', '变更单', '会议纪要', '合同'].map((name, index) => folder(index + 3, name)),
  },
];

const Path = () => (
  <View style={{ height: 260 }}>
    <FolderBreadcrumbView
      data={path}
      childView={<DocView.DocFolderItemView content="一层" />}
      onItemClick={({ name }, index) => Toast.info(`${index} ${name}`)}
    />
  </View>
);

/**
 * The chosen tag is compared by its text, so equal texts would be marked together. 二层 is chosen at
 * first, and the longest tag shows how a cell handles a text that may not fit.
 */
function Tags() {
  const [chosen, setChosen] = useState('二层');
  return (
    <SelectableGridView
      data={['一层', '二层', '三层', '四层', '地下室外墙防水层']}
      numColumns={2}
      getItemText={(item) => item}
      isSelected={(item) => item === chosen}
      onItemSelected={setChosen}
    />
  );
}

const Marks = () => (
  <View style={styles.row}>
    <CheckIcon />
    <CheckIcon selected />
    <CheckIcon selected single />
    <ThumbnailImage />
  </View>
);

export const documentSections: GallerySection[] = [
  { title: '文档行', Content: Files },
  { title: '文件夹路径', Content: Path },
  { title: '标签网格', Content: Tags },
  { title: '勾选和缩略图', Content: Marks },
];

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 14 } });
