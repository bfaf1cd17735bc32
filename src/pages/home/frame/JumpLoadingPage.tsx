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

/** How long a notice stays visible, in milliseconds. */
const NOTICE = 2000;

/** The first page if another system has opened the client for a single item. Leaving that item opens the home page. */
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
        // The item must not replace this page, because then the user couldn't go back.
        linkObject: { mobile: { ...item, replaceMode: false } },
      });
      // Wait, because opening the home page would hide the notice that says why the item wasn't opened.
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
