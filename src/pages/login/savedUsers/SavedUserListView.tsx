/*
 * Lists the stored accounts in a sheet and lets the user choose or delete one. The accounts are
 * loaded once when the sheet appears. Both actions close the sheet before they report to the
 * caller, so the list is never updated in place and is read again at the next opening.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { LoginDataCache, type LoginUser } from '#/services/session/loginDataCache';
import { AppText } from '#/widgets/AppText';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';
import { SavedUserRow } from './SavedUserRow';

interface Props {
  onSelectChange?: (user: LoginUser) => void;
  onRemove?: (username: string) => void;
}

/** A sheet with the accounts that have logged in on this device. */
export function SavedUserListView({ onSelectChange, onRemove }: Props) {
  const { height } = useWindowDimensions();
  // Undefined means that the accounts are still loading. The note about an empty list therefore
  // appears only after an empty answer, not during the wait.
  const [users, setUsers] = useState<LoginUser[]>();
  useEffect(() => {
    LoginDataCache.loadLoginUsers().then(setUsers);
  }, []);
  return (
    <View style={{ maxHeight: (height * 2) / 3 }}>
      <SheetTitle title={t('用户列表')} onClose={QRNActionSheet.close} />
      <ScrollView contentContainerStyle={styles.list}>
        {users?.map((user) => (
          <SavedUserRow
            key={user.username}
            text={user.username}
            onSelected={() => {
              // The caller gets the whole stored record, not just the name.
              QRNActionSheet.close();
              onSelectChange?.(user);
            }}
            onDelete={() => {
              QRNActionSheet.close();
              // The removal isn't awaited, so onRemove may run before the account has left the
              // storage. A caller shouldn't read the list again at that moment.
              void LoginDataCache.removeSaveLoginUser(user.username);
              onRemove?.(user.username);
            }}
          />
        ))}
        {users?.length === 0 && (
          <View style={styles.empty}>
            <AppText style={styles.emptyText}>{t('未获取到') + t('已经登录过的用户')}</AppText>
          </View>
        )}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { paddingBottom: 44 },
  empty: { height: 120, alignItems: 'center', justifyContent: 'center' },
  emptyText: { color: color.hint, fontSize: font.value },
});
