import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { getItem, setItem } from '#/platform/storage/keyValue';

interface AppConfig {
  theme: string;
  config: object;
}

interface AppConfigAccess extends AppConfig {
  setTheme(theme?: string): void;
  setConfig(config?: object, theme?: string): void;
}

const defaults: AppConfig = { theme: 'default', config: {} };

const AppConfigContext = createContext<AppConfigAccess>({
  ...defaults,
  setTheme: () => undefined,
  setConfig: () => undefined,
});

/** A storage key for one user in one tenant. */
const loadTenantKey = (tenantUserId: string, name: string): string =>
  `_kut${storage.getUserId()}:${tenantUserId}_${name}`;

const configKey = () => loadTenantKey(storage.getMemberId(), 'appConfig');

/** Theme and settings of the current user in the current tenant. */
export function AppConfigProvider({ children }: { children: ReactNode }) {
  const [current, setCurrent] = useState(defaults);
  const newest = useRef(defaults);

  const access = useMemo(() => {
    const change = (next: AppConfig) => {
      newest.current = next;
      setCurrent((shown) => (shown.theme === next.theme && shown.config === next.config ? shown : next));
      setItem(configKey(), JSON.stringify(next)).catch((error: unknown) => logError('saving the app config', error));
    };
    return {
      setTheme: (theme = defaults.theme) => change({ ...newest.current, theme: theme || defaults.theme }),
      setConfig: (config: object = {}, theme = defaults.theme) => change({ config, theme }),
    };
  }, []);

  useEffect(() => {
    let mounted = true;
    getItem(configKey())
      .then((text) => {
        // A theme that was chosen in the meantime is newer than the stored one.
        if (!mounted || newest.current !== defaults) return;
        newest.current = { ...defaults, ...JSON.parse(text ?? '{}') };
        setCurrent(newest.current);
      })
      .catch((error: unknown) => logError('Error load current app config data :', error));
    return () => {
      mounted = false;
    };
  }, []);

  const value = useMemo(() => ({ ...current, ...access }), [current, access]);
  return <AppConfigContext value={value}>{children}</AppConfigContext>;
}

/** Mounts all pages again if the theme changes, because they read its colours only when they render. */
export function AppThemeContainer({ children }: { children: ReactNode }) {
  const { theme, setTheme, setConfig } = useContext(AppConfigContext);
  useMemo(() => Object.assign(storage, { setTheme, setConfig }), [setTheme, setConfig]);
  return (
    <View key={`key_ct_${theme || 'default'}`} style={styles.container}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ container: { flex: 1, backgroundColor: color.white } });
