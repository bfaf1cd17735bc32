import { useCallback, useEffect, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { EditionConfig } from '#/core/edition';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { size } from '#/core/tokens';
import { isWebClient } from '#/platform/client';
import { subscribe } from '#/platform/events';
import { AppText } from '../AppText';

/** Width and height for one copy of the text. */
const spacing = 108;

/** The number of copies that fill the window, as it is when the view is mounted. */
const copiesFor = ({ width, height }: { width: number; height: number }) =>
  Math.floor((height * width) / spacing / spacing);

const isEntered = () => !!storage && storage.isLogin() && storage.hasChoose();

/** The page that embeds the web edition may show its own watermark. */
const isLeftToHost = () => {
  const { disableAppWatermark } = globalThis as { disableAppWatermark?: (ssoMode: unknown) => unknown };
  return isWebClient() && !!disableAppWatermark?.(storage.ssoMode);
};

const watermarkText = () => {
  const { name, phone, loginName } = storage.loadUserInfo()?.accountInfo ?? {};
  return `${name ?? ''} ${phone || loginName || ''}`;
};

interface Props {
  /** Loads the server's setting for the watermark. */
  loadSetting: () => Promise<unknown>;
}

/**
 * A watermark with the user's name over all pages. `AppWatermarkUpdate` loads the setting again and checks the login.
 */
export function AppWatermarkView({ loadSetting }: Props) {
  const [copies] = useState(() => copiesFor(Dimensions.get('window')));
  const [hasAppWatermark, setHasAppWatermark] = useState<unknown>(false);
  const [, redraw] = useState({});
  const newest = useRef(0);
  const { top } = useSafeAreaInsets();

  const load = useCallback(async () => {
    redraw({});
    if (!isEntered() || isLeftToHost()) return;
    newest.current += 1;
    const number = newest.current;
    try {
      const value = await loadSetting();
      if (number === newest.current) setHasAppWatermark(value || false);
    } catch (error) {
      logError('watermark setting', error);
    }
  }, [loadSetting]);

  useEffect(() => {
    void load();
    return subscribe('AppWatermarkUpdate', () => void load());
  }, [load]);

  if (!EditionConfig.hasAppWatermark() || !hasAppWatermark || !isEntered()) return null;
  const text = watermarkText();
  return (
    <View aria-hidden style={[styles.layer, { top: top + size.header }]}>
      <View style={styles.area}>
        {Array.from({ length: copies }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: all copies are the same
          <AppText key={index} style={styles.text}>
            {text}
          </AppText>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { position: 'absolute', left: 0, right: 0, bottom: 0, overflow: 'hidden', pointerEvents: 'none' },
  area: { flexDirection: 'row', flexWrap: 'wrap', marginRight: -200 },
  text: {
    fontSize: 16,
    lineHeight: 140,
    color: 'rgba(0, 0, 0, 0.05)',
    textAlign: 'center',
    transform: [{ rotate: '-30deg' }],
    userSelect: 'none',
  },
});
