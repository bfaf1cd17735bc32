/*
 * Offers a button for each dialog, sheet, menu, toast and event in the table of entries, and opens
 * it on press. Most handlers answer with a toast, which makes the result of a choice visible. The
 * sample lists and the filter definition are built once at module load and shared by the entries.
 * Two entries open nothing themselves: they send an event or publish a state for a listener
 * elsewhere.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { emit, publish } from '#/platform/events';
import { FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { AppText } from '../../widgets/AppText';
import { StatusActionButton } from '../../widgets/buttons/StatusActionButton';
import { ActionInputModal } from '../../widgets/dialogs/ActionInputModal';
import { ActionModal } from '../../widgets/dialogs/ActionModal';
import { Toast } from '../../widgets/overlay/Toast';
import { RowMenu } from '../../widgets/RowMenu';
import { QRNActionSheet } from '../../widgets/sheets/QRNActionSheet';
import { SelectActionSheet } from '../../widgets/sheets/SelectActionSheet';
import type { GallerySection } from './section';

/**
 * Twelve copies of one sentence, to see how a dialog copes with more text than usual.
 */
const longText = '请确认现场已经清理干净，所有材料堆放整齐，安全防护设施完好有效，然后再提交本次整改结果。'.repeat(12);
/**
 * The id is the position in the list, from 0 for 一般 to 3 for 特别重大.
 */
const levels = ['一般', '较大', '重大', '特别重大'].map((name, id) => ({ id, name }));
/**
 * Ids start at 0 but names at 1: id 0 is 1层 and id 299 is 300层. The length makes scrolling and
 * search worth trying.
 */
const floors = Array.from({ length: 300 }, (_, id) => ({ id, name: `${id + 1}层` }));
const menu = [
  { key: 'edit', title: '批量分派', icon: 'icon_process_dot', badge: 3 },
  { key: 'grid', title: '网格', active: true },
  { key: 'group', title: '分组' },
];

const { gtGroupData, gtItemData, gtDateRangData } = FilterPaneView.templateData;
/**
 * Each group and item starts as a copy of a template, and the fields after the spread replace the
 * template's own. An item's name doubles as its value. The date group names two keys, one for the
 * start and one for the end.
 */
const filter = {
  groups: [
    {
      ...gtGroupData,
      name: '单据状态',
      key: 'qcState',
      items: levels.map(({ name }) => ({ ...gtItemData, name, value: name })),
    },
    {
      ...gtGroupData,
      name: '责任人',
      key: 'people',
      groupType: FilterPaneView.GROUP_TYPE.expandable,
      items: floors.slice(0, 30).map(({ name }) => ({ ...gtItemData, name, value: name })),
    },
    { ...gtGroupData, name: '单据时间', keys: ['startDate', 'endDate'], items: [gtDateRangData] },
  ],
};
/**
 * Without a result the toast says that nothing was chosen; otherwise it shows the action and the
 * converted filter data as JSON, so the output of convertFilterData can be read on screen.
 */
const openFilter = () => {
  FilterPaneView.showFilterRight(filter, (result, action) =>
    Toast.info(result ? `${action} ${JSON.stringify(FilterPaneView.convertFilterData(result))}` : '未选择'),
  );
};

/**
 * Gives a button only its onPress, without a text; an entry that needs its own label adds it after
 * the spread, as the delete button does.
 */
const toastAction = (text: string) => ({ onPress: () => Toast.info(text) });
/**
 * The key is both the button's label and its React key, so a new entry needs only a new name and a
 * function to run.
 */
const entries: Record<string, () => void> = {
  确认: () =>
    ActionModal.alertConfirm('提示', '您确认删除此图片么？', toastAction('取消'), {
      ...toastAction('确定'),
      text: '删除',
    }),
  普通确认: () => ActionModal.alertConfirmNormal('恢复提示', '存在未完成的单据'),
  成功: () => ActionModal.alertConfirmSuccess('成功', '提交成功，是否继续新建？'),
  提示: () => ActionModal.alertTip('数量超过限制', null, { text: '知道了' }),
  长文本: () => ActionModal.alertConfirm('提示', longText),
  三个按钮: () => ActionModal.alert('选择', '请选择保存方式', [{ text: '保存' }, { text: '不保存' }, { text: '取消' }]),
  竖排按钮: () =>
    ActionModal.alert('选择', '请选择保存方式', [{ text: '保存' }, { text: '不保存' }, { text: '取消' }], true),
  标题栏: () => ActionModal.modalView('单据详情', <AppText style={{ padding: 20 }}>{t('三层梁底露筋')}</AppText>),
  加载中: () => ActionModal.loading(3),
  输入: () => ActionInputModal.showConfirm('新建文件夹', null, {}, { onPress: (_event, text) => Toast.info(text) }),
  输入错误: () => ActionInputModal.showConfirm('授权密码', '请输入授权密码', {}, {}, '1234', '密码错误', true),
  短消息: () => Toast.info('暂无网络，请稍后重试'),
  成功消息: () => Toast.success('提交成功'),
  失败消息: () => Toast.fail('上传失败'),
  加载消息: () => Toast.loading('视频上传中...', 3),
  // The 1 matches the id of 较大, which is also its position in the list.
  单选: () => SelectActionSheet.show('隐患程度', levels, 1, ({ name }) => Toast.info(name)),
  多选: () => SelectActionSheet.showMultiSelect('楼层', floors, [], (ticked) => Toast.info(`${ticked.length}`)),
  // No floor has the id or position -1, so this sheet opens without a choice that matches a floor.
  搜索单选: () => SelectActionSheet.show('楼层', floors, -1, ({ name }) => Toast.info(name), { search: true }),
  底部视图: () => QRNActionSheet.show(<AppText style={{ padding: 40 }}>{t('部位')}</AppText>),
  菜单: () => RowMenu.sheet(menu, Toast.info, '更多'),
  浮动菜单: () => RowMenu.popoverAt({ x: 300, y: 300, width: 44, height: 44 }, menu, Toast.info),
  筛选: openFilter,
  横幅: () => emit('AppEventUpdate', '离线单据同步完成'),
  // The loading state is published as true and taken back after 2000 ms. Without the second call
  // nothing here would end it.
  全局加载: () => {
    publish('ToastViewUpdate', { loading: true });
    setTimeout(() => publish('ToastViewUpdate', { loading: false }), 2000);
  },
};

const Dialogs = () => (
  <View style={styles.row}>
    {Object.entries(entries).map(([name, open]) => (
      <StatusActionButton key={name} text={name} disabledCallOnce onClick={open} />
    ))}
  </View>
);

export const dialogSections: GallerySection[] = [{ title: '弹窗和消息', Content: Dialogs }];

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: 14 } });
