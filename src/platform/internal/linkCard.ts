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

/** Addresses of the scripts that a browser's maker offers for sharing: the older version and the current one. */
export interface ShareScripts {
  lower: string;
  higher: string;
}
