/*
 * Lets the user select photos of the device, shown either as a plain grid or grouped by day.
 * `useRecords` loads them in pages through `loadDevicePhotos`, while `usePicking` supplies the
 * selection, the function that changes it and the bar at the bottom. The menu in the header
 * changes only `mode`, so the selection and the loaded photos stay.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { BarItems } from '#/widgets/header/BarItems';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import { RowMenu } from '#/widgets/RowMenu';
import { deviceAlbum, loadDevicePhotos } from './deviceAlbum';
import { PhotoList } from './PhotoList';
import { type AlbumParams, usePicking } from './usePicking';

interface Props {
  navigation: Navigator;
  route: { key: string; params?: AlbumParams };
}

/**
 * The keys are the values of `mode`, the texts are passed to `t` for the menu and the header.
 */
const QRN_DATA_SHOW_MODE = { GRID: '网格', SECTION: '分组' } as const;

/** The photos of the device, from which the user selects some. */
export default function QRNGalleryListPage(props: Props) {
  const { navigation, route } = props;
  // Any configured value other than SECTION, including a missing one, means the grid.
  const usual = TenantCustomConfig.galleryCustomConfig().config.mode === 'SECTION' ? 'SECTION' : 'GRID';
  // The parameter wins over the configuration, but both give only the first value; afterwards the
  // menu decides.
  const [mode, setMode] = useState(route.params?.mode ?? usual);
  const list = useRecords({ load: loadDevicePhotos, query: {} });
  const { chosen, toggle, bar } = usePicking(deviceAlbum, props);
  const rows = Object.entries(QRN_DATA_SHOW_MODE).map(([key, title]) => ({ key, title: t(title) }));
  return (
    <Page
      navigation={navigation}
      column="full"
      title={route.params?.title || t('相册')}
      right={
        <BarItems.RightBarItem
          text={t(QRN_DATA_SHOW_MODE[mode])}
          onPress={(_navigation, _event, pressed) =>
            pressed && RowMenu.popover(pressed, rows, (key) => setMode(key as typeof mode))
          }
        />
      }
    >
      <PhotoList {...{ list, chosen }} source={deviceAlbum} byDay={mode === 'SECTION'} onPress={toggle} />
      {bar}
    </Page>
  );
}
