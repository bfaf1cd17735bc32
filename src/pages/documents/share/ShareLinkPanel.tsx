/*
 * Shows the ways to share a file and asks the server for a link only when one is picked. The
 * request is passed on unfinished, so waiting for it and handling its failure are up to `onPick`.
 */
import { t } from '#/core/i18n';
import type { ShareWay } from '#/platform/share';
import { type DocShare, generateShareToken } from '#/services/documents';
import { SheetTitle } from '#/widgets/sheets/SheetTitle';
import { ShareTargets } from './ShareTargets';
import type { SharedFile } from './send';

export interface SharePanelProps {
  file: SharedFile;
  onPick: (way: ShareWay, making: Promise<DocShare>) => Promise<void>;
  onClose: () => void;
}

/** Shares a file with a password that the server generates. */
export const ShareLinkPanel = ({ file: { containerId, fileId }, onPick, onClose }: SharePanelProps) => (
  <>
    <SheetTitle title={t('分享')} onClose={onClose} />
    <ShareTargets onPick={(way) => onPick(way, generateShareToken(containerId, fileId))} />
  </>
);
