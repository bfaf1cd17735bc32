import { useState } from 'react';
import type { ImageStyle, StyleProp } from 'react-native';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { MenuEntry, MenuNavigation } from '../menu';

/** An entry of the settings, either from the portal's menu or added by the client. */
export interface SettingEntry extends Omit<MenuEntry, 'children'> {
  /** Menu ids, or entries of the client. */
  children?: (Id | SettingEntry)[];
  /** Created by the client, so no menu contains it. */
  local?: boolean;
  iconStyle?: StyleProp<ImageStyle>;
  /** Shown at the right of the row. */
  extText?: string;
  /** Returns true if it has handled the tap. */
  onPress?: (entry: SettingEntry) => boolean | undefined;
}

/** The props of every settings row that a menu can place by its name. */
export interface SettingViewProps {
  navigation?: MenuNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
  menuItem?: SettingEntry | null;
}

/** The entry of the portal's menu with this id. Empty if there is none. */
export const findSetting = (id: Id): SettingEntry => AuthorityUtil.getMenuInfoById(id, storage.loadProject());

/** The rows below an entry: the client's own ones as they are, those of the menu by their ids. */
export const childrenOf = ({ children = [] }: SettingEntry): SettingEntry[] =>
  children.map((child) => (typeof child === 'object' ? child : findSetting(child)));

/** The entry that a row shows. */
export const useSettingEntry = ({ menuItem, menuId, route }: SettingViewProps): SettingEntry => {
  const [entry] = useState((): SettingEntry => {
    const id = menuId ?? route?.params?.menuId;
    return menuItem ?? (id === undefined ? {} : findSetting(id));
  });
  return entry;
};
