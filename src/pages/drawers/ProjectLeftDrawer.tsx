/*
 * Shows a side drawer of recently visited projects and switches the app to the one that is
 * pressed. Opening the drawer mounts a panel that takes the list from the session storage; a press
 * on a row goes to `switchTo`, which closes the drawer and then enters the project. The buttons at
 * the foot go through `openPage` instead, which closes the drawer and pushes another page. Both
 * paths act on the one `drawer` of this module and read the present tenant and member from the
 * session at the time of the press.
 */
import { useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { PageName } from '#/core/pages';
import type { Project } from '#/core/records';
import { storage } from '#/core/session';
import { color, font, size, space } from '#/core/tokens';
import { emit } from '#/platform/events';
import { updateLatestVersion } from '#/services/bimFiles';
import { eventsAppUseProject } from '#/services/events';
import { enterProject, findUserTenant } from '#/services/tenant';
import { reachesServer } from '#/transport/network/connection';
import { AppText } from '#/widgets/AppText';
import { asCurrent } from '#/widgets/asCurrent';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { loadIcon } from '#/widgets/icons/icons';
import { makeSideDrawer } from '#/widgets/overlay/sideDrawer';
import { Toast } from '#/widgets/overlay/Toast';

/**
 * Shared by the whole module, so that `switchTo` and `openPage` can close the drawer without a
 * reference from the panel.
 */
const drawer = makeSideDrawer(() => t('最近访问项目'));

/**
 * A failed entry is logged and shown in a dialog, not thrown again, so the row can ignore the
 * promise.
 */
const switchTo = async (project: Project): Promise<void> => {
  // The id is read before `enterProject` is called, so it is the project stored at the moment of
  // the press, not `project.id`.
  eventsAppUseProject({ projectId: storage.loadProject() });
  drawer.close();
  const tenantId = storage.getTenantId();
  // If no membership is found for the tenant, one is put together from the session's own values,
  // so that `enterProject` still gets one.
  const membership = findUserTenant(tenantId) ?? {
    id: storage.getMemberId(),
    tenantId,
    tenantName: storage.getTenantName(),
  };
  // Read once, so that the loading message and the refresh below follow the same answer even if
  // the connection changes during the wait. The connection can also be lost while the drawer is
  // open.
  const isOnline = reachesServer();
  if (isOnline) Toast.loading('', 20);
  try {
    await enterProject(project, membership);
    // Both addresses are read after `enterProject` has resolved, so they are what the session
    // holds after the switch. Nothing waits for the result.
    updateLatestVersion(storage.drawingBaseUrl(), storage.modelBaseUrl());
    Toast.hide();
    if (!isOnline) emit('mainRefresh', {});
  } catch (error) {
    logError('enterProject', error);
    // An error skips the call in the `try` block, so the loading message must be removed here too,
    // before the dialog opens.
    Toast.hide();
    ActionModal.alertTip(t('获取权限失败'), undefined, { text: t('确定') });
  }
};

const openPage = (name: PageName, params: Record<string, unknown>) => {
  // Closed first, so that the drawer doesn't stay open over the new page. The panel has no
  // navigator of its own, hence the `null` below.
  drawer.close();
  storage.pushNext(null, name, params);
};

const openCentre = () => openPage('ProjectsPage', { tenantId: storage.getTenantId(), id: storage.getMemberId() });
const openTenants = () => openPage('TenantSwitchPage', { changeTenant: true });

/**
 * The edition can show the link even to a user with a single tenant.
 */
const canChangeTenant = () => storage.hasSeveralTenants() || EditionConfig.showChangeTenant();

/**
 * Shared by both kinds of buttons, but `FootButton` doesn't use `isCurrent`.
 */
interface RowProps {
  icon: string;
  text: string;
  isCurrent?: boolean;
  onPress: () => void;
}

const ProjectRow = ({ icon, text, isCurrent, onPress }: RowProps) => (
  <Pressable
    role="button"
    {...asCurrent(isCurrent)}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
  >
    <Image source={loadIcon(icon)} style={styles.icon} resizeMode="contain" />
    <AppText numberOfLines={2} style={[styles.name, isCurrent && styles.current]}>
      {text}
    </AppText>
  </Pressable>
);

const FootButton = ({ icon, text, onPress }: RowProps) => (
  <Pressable role="button" style={({ pressed }) => [styles.footButton, pressed && styles.pressed]} onPress={onPress}>
    <Image source={loadIcon(icon)} style={styles.footIcon} resizeMode="contain" />
    <AppText>{text}</AppText>
  </Pressable>
);

function ProjectsPanel() {
  // The initialiser runs only when the panel mounts, so the rows keep their order during later
  // renders. Which row is current is looked up again in each render.
  const [projects] = useState(() => storage.getProjectRecentList());
  return (
    <>
      <View style={styles.head}>
        <Image source={loadIcon('icon_main_drawer_recent')} style={styles.icon} resizeMode="contain" />
        <AppText role="heading" style={styles.title}>
          {t('最近访问项目')}
        </AppText>
      </View>
      <ScrollView style={styles.list}>
        {projects.map((project) => (
          <ProjectRow
            key={project.id}
            icon="icon_main_drawer_item"
            text={project.name}
            isCurrent={storage.isCurrentProject(project.id)}
            onPress={() => void switchTo(project)}
          />
        ))}
      </ScrollView>
      <View style={styles.foot}>
        <FootButton icon="icon_main_drawer_project" text={t('项目中心')} onPress={openCentre} />
        {canChangeTenant() && (
          <>
            <View style={styles.divider} />
            <FootButton icon="icon_main_drawer_tenant" text={t('切换租户')} onPress={openTenants} />
          </>
        )}
      </View>
    </>
  );
}

/** A drawer with the projects that the user visited last, and links to all others. */
export const ProjectLeftDrawer = { open: () => drawer.open(<ProjectsPanel />), close: drawer.close };

/**
 * `list` takes the height that `head` and `foot` leave, so the foot stays in place while the
 * projects scroll.
 */
const styles = StyleSheet.create({
  head: { minHeight: size.header, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: space.row },
  title: { fontSize: font.title, fontWeight: 'bold' },
  list: { flex: 1 },
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.row,
    paddingVertical: 8,
  },
  pressed: { backgroundColor: color.line },
  icon: { width: 20, height: 20 },
  name: { flex: 1, fontSize: font.value },
  current: { fontWeight: 'bold' },
  foot: { minHeight: 48, flexDirection: 'row', borderTopWidth: 1, borderTopColor: color.lineDay },
  footButton: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  footIcon: { width: 18, height: 18 },
  divider: { width: 1, marginVertical: 12, backgroundColor: color.lineDay },
});
