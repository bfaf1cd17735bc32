import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { InOwnProject } from '#/platform/inOwnProject';
import { rightsWithRecords } from '#/rights/pageRights';
import { ProjectReturns, usePageProject } from '#/shell/project/pageProject';
import { HeaderPlace } from '#/widgets/header/headerAction';
import { PageReady } from '#/widgets/lists/pageReady';
import { enterPage } from '#/widgets/overlay/focus';
import { noteAppearance } from '#/widgets/touches';

/**
 * Wraps every page of the stack: it moves the focus of keyboards and screen readers into the page and back, loads the
 * user's rights before the records show, and restores the page's project when the user returns.
 */
export function PageFrame({ name, children }: { name: string; children: ReactNode }) {
  const [rights] = useState(() => rightsWithRecords(name));
  const page = useRef<View>(null);
  const isOnTop = useIsFocused();
  const { returns, isCurrent } = usePageProject();
  useLayoutEffect(() => (isOnTop ? noteAppearance() : undefined), [isOnTop]);
  useEffect(() => (isOnTop && page.current ? enterPage(page.current) : undefined), [isOnTop]);
  return (
    <View ref={page} role="main" tabIndex={-1} style={styles.page}>
      <ProjectReturns value={returns}>
        <InOwnProject value={isCurrent}>
          <PageReady value={rights}>
            <HeaderPlace>{children}</HeaderPlace>
          </PageReady>
        </InOwnProject>
      </ProjectReturns>
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
