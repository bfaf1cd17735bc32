import type { Id } from '#/core/ids';

/** What the phone client has to open. Additional fields are passed to the page unchanged. */
export interface MobileLink {
  projectId?: Id | null;
  /** The tenant for which the module's rights are loaded. */
  tenantId?: Id;
  moduleCode?: string;
  /** Registered name of the page. */
  type?: string;
  /** A page on the device. "{localPath}" stands for its folder. */
  localUrl?: string;
  url?: string;
  navInfo?: object;
  params?: object;
  /** Replaces the current page. */
  replaceMode?: boolean;
  businessCode?: string;
  /** The client can only show a notice. */
  notSupport?: unknown;
  tipMessage?: string;
  /** The clients that can open it, and the message for others. */
  msgVer?: number;
  platforms?: string[];
  msgTip?: string;
  platformTip?: string;
  [member: string]: unknown;
}

export interface LinkRecord {
  /** The type of a bill, or the name of a page for plans. */
  module?: string;
  mobile?: MobileLink | null;
}

/** Removes the parameters that the sender may not pass to this page. */
type ParamsFor = <Params>(page: string, params: Params) => Params;

/** A message, or a link that a page wants to open. */
export interface OpenableMessage {
  messageType?: string;
  messageId?: Id;
  /** The project to which the message belongs. */
  deptId?: Id | null;
  /** The link as JSON text. `linkObject` takes precedence. */
  link?: string;
  linkObject?: LinkRecord;
  /** For links from web modules, which may not pass every parameter to the client's own pages. */
  paramsFor?: ParamsFor;
  targetId?: Id;
  targetType?: string;
  content?: string;
  sendTime?: number;
  creatorId?: Id;
  creatorName?: string;
  [member: string]: unknown;
}

/** The data that an opener receives. */
export interface Target {
  targetId?: Id;
  targetType?: string;
  mobile: MobileLink;
  paramsFor?: ParamsFor;
}
