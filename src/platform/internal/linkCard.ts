export type ShareWay = 'wechat' | 'qq' | 'email' | 'link' | 'more';

/** A link as messengers show it. */
export interface LinkCard {
  url: string;
  title: string;
  /** Below the title. */
  text: string;
  image?: string;
  /** Who sends it. */
  from?: string;
}

/** Where a browser's maker keeps the script through which pages share: an older and the present one. */
export interface ShareScripts {
  lower: string;
  higher: string;
}
