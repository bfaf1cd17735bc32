/*
 * Sums up three download queues and offers the two actions that concern them all: switching the
 * mode and clearing the cache. Each queue is turned into counts, the counts into lines of text,
 * and incomplete queues into warnings. The summary waits until all three queues are there, while
 * the two actions show regardless. If a queue fails to load, an error with a retry appears above.
 */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { inBrackets } from '#/core/punctuation';
import { color, font, inColumn, lineHeight, size as sizes, space, stateTag } from '#/core/tokens';
import { TaskManager } from '#/offline/projectQueues';
import { worksOffline } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { FailedView } from '#/widgets/lists/FailedView';
import { OfflinePage, type OfflinePageProps } from '../OfflinePage';
import { countsOf, type QueueCounts, useQueue } from '../useQueue';
import { clearOfflineCache, refuseToClear } from './clearOfflineCache';
import { OfflineChangeRowItemView } from './OfflineChangeRowItemView';
import { useCacheSize } from './useCacheSize';

/**
 * Replacements for parts of the header, given by the page that navigates here. They are passed on
 * to `OfflinePage` under its own names, such as `loadTitle` for `renderTitle`.
 */
interface Params {
  title?: string;
  renderTitle?: () => ReactNode;
  renderLeft?: () => ReactNode;
  renderRight?: () => ReactNode;
}

/**
 * An empty queue is done as well, since 0 equals 0. Where data must exist, the caller also checks
 * `totalCount`.
 */
const isDone = ({ totalCount, finishCount }: QueueCounts) => totalCount === finishCount;

/** Shows which data of the project is on the device, and what is still missing for offline work. */
export function OfflineModalPage({ navigation, route }: OfflinePageProps & { route?: { params?: Params } }) {
  // The hooks run in the same order at each render, as React requires. `as const` makes this a
  // tuple, so that each queue keeps its own item type when it is taken apart below.
  const queues = [
    useQueue(TaskManager.basicDataTaskQueue),
    useQueue(TaskManager.formDataTaskQueue),
    useQueue(TaskManager.taskDataTaskQueue),
  ] as const;
  const [{ queue: basics }, { queue: forms }, { queue: todos }] = queues;
  // One error is shown even if several queues fail, which is why the retry below reloads all
  // three.
  const failure = queues.find(({ error }) => error);
  const [size, measure] = useCacheSize();
  const { title = t('离线模式设置'), renderTitle, renderLeft, renderRight } = route?.params ?? {};

  // These are also computed while a queue is still undefined. Such counts never reach the screen,
  // because the card depends on `isKnown`.
  const [basicData, formData, todoData] = [countsOf(basics), countsOf(forms), countsOf(todos)];
  const lines = [
    t('基础数据共{{totalCount}}项，已下载{{finishCount}}项，错误{{failedCount}}项', { ...basicData }),
    t('离线单据数据共{{totalCount}}项，已同步{{finishCount}}项，错误{{failedCount}}项', { ...formData }),
    t('离线待办数据共{{totalCount}}项，已下载{{finishCount}}项，错误{{failedCount}}项', { ...todoData }),
  ];
  // Basic data and to-dos with 0 of 0 items give a warning, because nothing has been prepared for
  // offline work. Forms with 0 of 0 give none, because nothing waits to be sent. With 4 of 5
  // finished, any of the three warns. A condition that does not apply leaves `false`, which the
  // filter drops.
  const warnings = [
    !(basicData.totalCount && isDone(basicData)) && t('基础数据未正确下载，建议离线前下载完成'),
    !isDone(formData) && t('离线单据数据未同步完，建议及时处理，完成数据同步'),
    !(todoData.totalCount && isDone(todoData)) && t('离线待办数据未全部下载，建议离线前下载完成'),
  ].filter((line): line is string => !!line);
  const isKnown = basics && forms && todos;

  // `clearOfflineCache` reports a failure by its result and does not throw, so the size is
  // measured in either case. Unlike the row in the settings, this page stays open.
  const clear = async () => {
    await clearOfflineCache();
    await measure().catch((error) => logError('offline cache size', error));
  };
  // In offline mode the refusal has already told the user why, so no question follows.
  const askToClear = () => {
    if (refuseToClear()) return;
    ActionModal.alertConfirm(
      t('是否清除全部离线缓存?'),
      t('删除后数据不可恢复'),
      { text: t('取消') },
      { text: t('确定'), onPress: () => void clear() },
    );
  };
  return (
    <OfflinePage
      navigation={navigation}
      title={title}
      route={{ params: { loadTitle: renderTitle, loadLeftBar: renderLeft, loadRightBar: renderRight } }}
    >
      <ScrollView contentContainerStyle={styles.content}>
        {failure && (
          <FailedView
            error={failure.error}
            onRetry={() => {
              for (const { reload } of queues) void reload();
            }}
          />
        )}
        {isKnown && (
          <View style={styles.card}>
            {lines.map((line) => (
              <AppText key={line} style={styles.line}>
                {line}
              </AppText>
            ))}
            {warnings.map((line) => (
              <AppText key={line} style={[styles.line, styles.warning]}>
                {line}
              </AppText>
            ))}
            <AppText style={styles.line}>{worksOffline() ? t('当前模式:离线模式') : t('当前模式:在线模式')}</AppText>
          </View>
        )}
        <OfflineChangeRowItemView />
        <Pressable
          role="button"
          style={({ pressed }) => [styles.clear, pressed && styles.pressed]}
          onPress={askToClear}
        >
          <AppText style={styles.clearText}>{t('清理缓存') + (size ? inBrackets(size) : '')}</AppText>
        </Pressable>
      </ScrollView>
    </OfflinePage>
  );
}

const styles = StyleSheet.create({
  content: { ...inColumn.form, paddingVertical: space.card },
  card: { marginHorizontal: space.card, padding: space.card, borderRadius: 8, backgroundColor: color.white },
  line: { color: color.text, fontSize: font.body, lineHeight: lineHeight(font.body) + 6 },
  warning: { color: stateTag.waiting.text },
  clear: { minHeight: sizes.target, alignSelf: 'center', justifyContent: 'center', paddingHorizontal: space.settings },
  pressed: { opacity: 0.5 },
  clearText: { color: color.textSecond, fontSize: font.body },
});
