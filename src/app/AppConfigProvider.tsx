import { createContext, type ReactNode, useContext, useEffect, useMemo, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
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
  // The start has already applied the tenant's theme. A change would mount the first page again, and lose what it opens.
  const [current, setCurrent] = useState<AppConfig>(() => ({
    ...defaults,
    theme: AppTheme.themeCode || defaults.theme,
  }));
  const newest = useRef(current);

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
    const first = newest.current;
    getItem(configKey())
      .then((text) => {
        // Settings that were chosen in the meantime are newer than the stored ones.
        if (!mounted || newest.current !== first) return;
        newest.current = { ...defaults, ...JSON.parse(text ?? '{}'), theme: first.theme };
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
