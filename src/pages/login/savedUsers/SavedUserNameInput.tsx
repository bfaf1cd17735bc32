import { Image, Keyboard } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import type { LoginUser } from '#/services/session/loginDataCache';
import { loadIcon } from '#/widgets/icons/icons';
import { TextInputNormal, type TextInputNormalProps } from '#/widgets/inputs/TextInputs';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { TouchTarget } from '#/widgets/TouchTarget';
import { SavedUserListView } from './SavedUserListView';

interface Props extends TextInputNormalProps {
  /** Without this callback, stored accounts are not offered. */
  onSelectUser?: (user: LoginUser) => void;
  onRemoveUser?: (username: string) => void;
}

/** The account field, with a button that lists the accounts that have logged in on this device. */
export function SavedUserNameInput({ onSelectUser, onRemoveUser, ...rest }: Props) {
  const open = () => {
    Keyboard.dismiss();
    QRNActionSheet.show(<SavedUserListView onSelectChange={onSelectUser} onRemove={onRemoveUser} />, t('用户列表'));
  };
  const arrow = onSelectUser && (
    <TouchTarget reach={11} role="button" aria-label={t('用户列表')} onPress={open}>
      <Image source={loadIcon('icon_menu_arrow_down')} style={{ width: 22, height: 22 }} tintColor={color.hint} />
    </TouchTarget>
  );
  return <TextInputNormal {...rest} accessory={arrow} />;
}
