/*
 * Shows a scanned text on a scrolling page and copies it to the clipboard on a long press. The
 * text arrives in the route's `scanStr`: `dispatch` passes the code's own text,
 * `QrScanAndTakePicturePage` the whole reading as JSON.
 */
import { Pressable, ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color, column, font, space } from '#/core/tokens';
import { copyText } from '#/platform/device/clipboard';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  route: { params?: { scanStr?: string } };
}

/** Shows the text of a code that opens no page of the client. */
export function ScanNoResultPage({ navigation, route }: Props) {
  // Missing parameters give an empty text, so the page still renders.
  const { scanStr = '' } = route.params ?? {};
  // A failed copy is turned into a toast here, which lets the press handler ignore the promise.
  const copy = () =>
    copyText(scanStr).then(
      () => Toast.info(`${t('复制成功˝：')}${scanStr}`, 3),
      () => Toast.fail(t('复制失败')),
    );
  return (
    <Page navigation={navigation} title={t('二维码识别')} isWhite>
      <ScrollView contentContainerStyle={styles.content}>
        <Pressable role="button" onLongPress={() => void copy()}>
          <AppText style={styles.label}>{t('结果信息：(长按复制到剪贴板)')}</AppText>
          <AppText style={styles.text}>{scanStr}</AppText>
        </Pressable>
      </ScrollView>
    </Page>
  );
}

/**
 * `overflowWrap` lets a long code without spaces, such as an address, break within the width.
 */
const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: column.reading, alignSelf: 'center', padding: space.row },
  label: { color: color.hint, fontSize: font.body },
  text: { marginTop: 10, color: color.text, fontSize: font.value, overflowWrap: 'anywhere' } as object,
});
