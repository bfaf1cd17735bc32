import { useState } from 'react';
import type { ImageStyle, StyleProp } from 'react-native';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { MenuEntry, MenuNavigation } from '../menu';

/** A menu entry as the settings know it: the portal's own, or one that the client adds. */
export interface SettingEntry extends Omit<MenuEntry, 'children'> {
  /** Menu ids, or entries of the client. */
  children?: (Id | SettingEntry)[];
  /** Made by the client, so that no menu holds it. */
  local?: boolean;
  iconStyle?: StyleProp<ImageStyle>;
  /** Stands at the right end of the row. */
  extText?: string;
  /** Answers true when it has dealt with the press. */
  onPress?: (entry: SettingEntry) => boolean | undefined;
}

/** Every setting row that a menu can place by its name gets these. */
export interface SettingViewProps {
  navigation?: MenuNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
  menuItem?: SettingEntry | null;
}

/** What the portal's menu has under an id; an empty entry when it has nothing. */
export const findSetting = (id: Id): SettingEntry => AuthorityUtil.getMenuInfoById(id, storage.loadProject());

/** The rows below an entry: the client's own as they are, those of the menu by their ids. */
export const childrenOf = ({ children = [] }: SettingEntry): SettingEntry[] =>
  children.map((child) => (typeof child === 'object' ? child : findSetting(child)));

/** The entry that a row stands for. */
export const useSettingEntry = ({ menuItem, menuId, route }: SettingViewProps): SettingEntry => {
  const [entry] = useState((): SettingEntry => {
    const id = menuId ?? route?.params?.menuId;
    return menuItem ?? (id === undefined ? {} : findSetting(id));
  });
  return entry;
};
