/*
 * Combines the pager, the bar with the count and any children into one dark screen. The caller
 * owns the index and the count: swipes are reported through the pager's props, and deleting and
 * saving are passed on with the current index. While the count is 0, a spinner takes the place of
 * the pager, but the bar stays, so the user can still go back.
 */
import type { ReactNode } from 'react';
import { ActivityIndicator, StatusBar, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { ActionModal } from '../dialogs/ActionModal';
import { hasJustRetried } from './FullPicture';
import { MediaCountHeaderView } from './MediaCountHeaderView';
import { MediaPager } from './MediaPager';
import type { PagerProps } from './pagerProps';

interface Props extends PagerProps {
  isVideo?: (index: number) => boolean;
  /** Shows a delete button. Called when the user has confirmed the deletion. */
  onDelete?: (index: number) => void;
  onSave?: (index: number) => void;
  /** Shown over the bottom of the pictures. */
  children?: ReactNode;
}

/** Pictures and videos in full screen. */
export function MediaViewer({ isVideo, onDelete, onSave, children, ...pager }: Props) {
  const { count, index, goBack, onTap } = pager;
  // For 600 ms after a retry, `onTap` is skipped, so that the retry button does not also trigger
  // what a tap on the picture does. It is passed after `{...pager}` to replace the original
  // handler.
  const tap = (page: number) => hasJustRetried() || onTap?.(page);
  const askToDelete = () =>
    ActionModal.alertConfirm(
      isVideo?.(index) ? t('您确认删除此视频么？') : t('您确认删除此图片么？'),
      undefined,
      undefined,
      {
        text: t('删除'),
        // Uses the index from the moment the question was asked, even if another page is shown by
        // the time the user confirms.
        onPress: () => onDelete?.(index),
      },
    );
  return (
    <View style={styles.page}>
      <StatusBar barStyle="light-content" />
      {count > 0 ? (
        <MediaPager {...pager} onTap={tap} />
      ) : (
        <ActivityIndicator color={color.white} style={styles.waiting} accessibilityLabel={t('加载中')} />
      )}
      {children}
      <MediaCountHeaderView
        total={count}
        currentShowIndex={index}
        goBack={goBack}
        isEdit={Boolean(onDelete)}
        onDelete={askToDelete}
        onSave={onSave && (() => onSave(index))}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.black }, waiting: { flex: 1 } });
