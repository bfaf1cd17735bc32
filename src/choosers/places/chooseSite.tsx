import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { Building } from '#/services/buildings';
import { Toast } from '#/widgets/overlay/Toast';
import { QRNActionSheet } from '#/widgets/sheets/QRNActionSheet';
import { LevelCache } from './LevelCache';
import type { Site } from './levels';
import { SitePanel } from './SitePanel';

interface Question {
  buildings: readonly Building[] | Promise<readonly Building[]>;
  site?: Site;
  onDone: (site: Site) => void;
  /** Also called after a choice. By then, the caller already has its answer. */
  onLeave?: () => void;
}

/** Lets the user choose a place on the site, from any page. */
export async function chooseSite({ site = {}, onDone, onLeave, ...question }: Question): Promise<void> {
  const page = storage.currentRouteName;
  Toast.loading();
  let buildings: readonly Building[];
  try {
    buildings = await question.buildings;
  } catch (error) {
    logError('buildings of the project', error);
    onLeave?.();
    return Toast.fail(t('加载失败'));
  }
  if (!buildings.length) {
    onLeave?.();
    return Toast.info(t('该标段下没有单体'), 1.5);
  }
  Toast.hide();
  // A new cache for each opening, since floors may change while a form stays open for several records.
  const cache = new LevelCache();
  const startLevels = await cache.load(site.selectedBuilding);
  // The back key works during the request, so the user may have left the page.
  if (storage.currentRouteName !== page) return onLeave?.();
  QRNActionSheet.show(
    <SitePanel
      {...{ buildings, startLevels, cache }}
      start={site}
      onCancel={QRNActionSheet.close}
      onLeave={onLeave}
      onDone={(chosen) => {
        QRNActionSheet.close();
        onDone(chosen);
      }}
    />,
    t('选择部位'),
  );
}
