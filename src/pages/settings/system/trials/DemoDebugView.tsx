import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { ViewPositionProvider } from '#/core/viewPosition';
import { DraggableView } from '#/widgets/DraggableView';
import { loadIcon } from '#/widgets/icons/icons';

const codes = ['project_name', 'shoot_time', 'shoot_user', 'weather', 'shoot_address'];

const camera = {
  watermarkSetting: {
    watermarkSetting: { opened: true },
    watermarkContentSetting: codes.map((code) => ({ opened: true, code })),
  },
  needEdit: true,
  hasGallery: true,
  needSave: false,
  hasAppGallery: true,
  needSaveAppGallery: true,
};

/** Two buttons over a page, for testers. Each one stays where it was dragged. */
export function DemoDebugView({ navigation = null }: { navigation?: MaybeNavigator }) {
  const buttons = [
    {
      key: 'debug1',
      label: t('系统设置'),
      icon: 'icon_main_drawer_project',
      bottom: 10,
      page: 'PortalDemoPage' as const,
    },
    {
      key: 'debug2',
      label: t('拍照'),
      icon: 'icon_camera',
      bottom: 80,
      page: 'VisionCameraPage' as const,
      params: camera,
    },
  ];
  return (
    <View style={styles.room}>
      {buttons.map(({ key, label, icon, bottom, page, params }, index) => (
        <ViewPositionProvider key={key} dataKey={key}>
          <DraggableView viewStyle={styles.area} draggableViewStyle={[styles.button, { bottom }]}>
            <Pressable
              role="button"
              aria-label={label}
              style={[styles.disc, { backgroundColor: index ? '#ff0000' : AppTheme.btnPrimaryColor }]}
              onPress={() => storage.pushNext(navigation, page, params)}
            >
              <Image source={loadIcon(icon)} style={styles.icon} tintColor="white" />
            </Pressable>
          </DraggableView>
        </ViewPositionProvider>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  room: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, pointerEvents: 'box-none' },
  area: { position: 'absolute', top: 0, bottom: 50, left: 10, width: 70, pointerEvents: 'box-none' },
  button: { position: 'absolute', left: 0 },
  disc: { width: 60, height: 60, margin: 5, borderRadius: 30, alignItems: 'center', justifyContent: 'center' },
  icon: { width: 32, height: 32 },
});
