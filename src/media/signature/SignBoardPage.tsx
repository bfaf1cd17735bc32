/*
 * Hosts the HTML signing board and connects it to the app's buttons. The buttons run the board's
 * global functions clean() and save(). The latter draws no reply from run(): the picture arrives
 * as a message, which opens ShowSignPage in place of this page.
 */
import { useEffect, useRef } from 'react';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { lockLandscape } from '#/platform/window/orientation';
import { WebPage, type WebPageHandle, type WebPageMessage } from '#/platform/window/WebPage';
import { FootBar } from '#/widgets/buttons/FootBar';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { Page } from '#/widgets/Page';
import { boardPage } from './boardPage';

/**
 * Created once, outside the component, so that a render does not hand the web page a new source
 * object.
 */
const source = { html: boardPage };

/** Lets the user sign by hand across the full width of the device. */
export default function SignBoardPage({ navigation }: { navigation: Navigator }) {
  const board = useRef<WebPageHandle>(null);
  useEffect(() => lockLandscape(), []);
  useNoSwipeBack();

  // The board sends JSON text with an `action` and, for "save", the picture as `data`. Other
  // actions are ignored, but text that is not JSON would throw here.
  const receive = ({ data: text }: WebPageMessage) => {
    const { action, data } = JSON.parse(text);
    if (action === 'save') storage.replaceNext(navigation, 'ShowSignPage', { data });
  };
  return (
    <Page navigation={navigation} title={t('手写签名')} isWhite>
      <WebPage ref={board} source={source} label={t('签名板')} isOwn onMessage={receive} />
      <FootBar
        actions={[
          { text: t('清空'), onPress: () => board.current?.run('clean()') },
          { text: t('完成'), tone: 'main', onPress: () => board.current?.run('save()') },
        ]}
      />
    </Page>
  );
}
