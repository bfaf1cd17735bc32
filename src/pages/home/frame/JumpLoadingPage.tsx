import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { MESSAGE_TYPE_NOTIFICATION } from '#/core/constants';
import { popOutOpenData } from '#/core/kept/localValues';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { useEachVisit } from '#/rights/badges/useEachVisit';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import { prepareProject } from '#/rights/prepareProject';
import type { MenuNavigation } from '#/shell/menu';
import { LoadingView } from '#/widgets/overlay/LoadingView';

/** How long a notice can be read, in milliseconds. */
const NOTICE = 2000;

/** The first page of a client that another system has opened for one item. Whoever has no more to do there goes home. */
export function JumpLoadingPage({ navigation }: { navigation: MenuNavigation & { isFocused(): boolean } }) {
  const isOpening = useRef(false);

  const open = async () => {
    storage.homeNavigation = navigation;
    const item = popOutOpenData();
    if (item?.tenantId) {
      isOpening.current = true;
      await prepareProject();
      await MessageOpener.openMessage(navigation, {
        messageType: MESSAGE_TYPE_NOTIFICATION,
        deptId: item.projectId,
        // In place of this page the item would be one from which no way leads on.
        linkObject: { mobile: { ...item, replaceMode: false } },
      });
      // The new home would hide the notice that says why nothing has opened.
      if (navigation.isFocused()) await new Promise((done) => setTimeout(done, NOTICE));
      isOpening.current = false;
    }
    if (navigation.isFocused()) storage.gotoHomePage(navigation);
  };
  useEachVisit(() => {
    if (!isOpening.current) void open();
  });

  return (
    <View style={styles.page}>
      <LoadingView />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
