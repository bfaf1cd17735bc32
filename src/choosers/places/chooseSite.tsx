import { t } from '#/core/i18n';
import { logError } from '#/core/log';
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
  /** Also called after a choice; whoever waits for an answer has one then. */
  onLeave?: () => void;
}

/** Lets the user choose a place on the site, from wherever he is. */
export async function chooseSite({ site = {}, onDone, onLeave, ...question }: Question): Promise<void> {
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
  // Floors may come and go while a form stays open for one record after the other.
  const cache = new LevelCache();
  const startLevels = await cache.load(site.selectedBuilding);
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
