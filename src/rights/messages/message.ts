import type { Id } from '#/core/ids';

/** What the phone client is to open. Members that are not listed go to the page as they are. */
export interface MobileLink {
  projectId?: Id | null;
  /** Under which tenant the module's rights are loaded. */
  tenantId?: Id;
  moduleCode?: string;
  /** Registered name of the page. */
  type?: string;
  /** A page on the device; "{localPath}" stands for its folder. */
  localUrl?: string;
  url?: string;
  navInfo?: object;
  params?: object;
  /** The page takes the place of the current one. */
  replaceMode?: boolean;
  businessCode?: string;
  /** There is only a notice to show. */
  notSupport?: unknown;
  tipMessage?: string;
  /** Which clients can open it, and what the others are told. */
  msgVer?: number;
  platforms?: string[];
  msgTip?: string;
  platformTip?: string;
  [member: string]: unknown;
}

export interface LinkRecord {
  /** The kind of a bill, or the name of a page for plans. */
  module?: string;
  mobile?: MobileLink | null;
}

/** What may go to a page of all that its sender wants to hand it. */
type ParamsFor = <Params>(page: string, params: Params) => Params;

/** A message, or any link that a page wants opened. */
export interface OpenableMessage {
  messageType?: string;
  messageId?: Id;
  /** The project that the message belongs to. */
  deptId?: Id | null;
  /** The link as JSON text; `linkObject` counts instead when it is there. */
  link?: string;
  linkObject?: LinkRecord;
  /** For links of web modules, which may not hand everything to the client's own pages. */
  paramsFor?: ParamsFor;
  targetId?: Id;
  targetType?: string;
  content?: string;
  sendTime?: number;
  creatorId?: Id;
  creatorName?: string;
  [member: string]: unknown;
}

/** What an opener gets to know. */
export interface Target {
  targetId?: Id;
  targetType?: string;
  mobile: MobileLink;
  paramsFor?: ParamsFor;
}
