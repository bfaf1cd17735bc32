/*
 * Shows its children until one of them throws while rendering, then a failure page with a way back
 * and a retry. The `failed` state decides between the two, and a retry clears it, which mounts the
 * children anew.
 */
import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { BrokenView } from '#/transport/network/BrokenView';
import { PageHeader } from '#/widgets/header/PageHeader';

interface Props {
  children: ReactNode;
}

/** If one page fails, or its code cannot be loaded, the rest of the client keeps working. */
export class PageBoundary extends Component<Props, { failed: boolean }> {
  state = { failed: false };

  /**
   * React calls this while it renders, so it only returns the new state. The log entry is left to
   * componentDidCatch.
   */
  static getDerivedStateFromError = () => ({ failed: true });

  componentDidCatch(error: Error) {
    logError('page', error);
  }

  render() {
    if (!this.state.failed) return this.props.children;
    return (
      <View style={styles.page}>
        <PageHeader title={t('加载失败')} onBack={() => storage.goBack(null)} />
        <BrokenView onRetry={() => this.setState({ failed: false })} />
      </View>
    );
  }
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
