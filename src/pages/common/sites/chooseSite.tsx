import { t } from '#/core/i18n';
import { QRNActionSheet } from '#/widgets/QRNActionSheet';
import { Toast } from '#/widgets/Toast';
import { LevelCache } from './LevelCache';
import type { Site } from './levels';
import type { Building } from './requests';
import { SitePanel } from './SitePanel';

interface Question {
  buildings: readonly Building[];
  site?: Site;
  /** Lets the next panel open without asking the server again. */
  cache?: LevelCache;
  onDone: (site: Site) => void;
}

/** Lets the user choose a place on the site, from wherever he is. */
export async function chooseSite({ buildings, site = {}, cache = new LevelCache(), onDone }: Question): Promise<void> {
  if (!buildings.length) {
    Toast.info(t('该标段下没有单体'), 1.5);
    return;
  }
  Toast.loading();
  const startLevels = await cache.load(site.selectedBuilding);
  Toast.hide();
  QRNActionSheet.show(
    <SitePanel
      {...{ buildings, startLevels, cache }}
      start={site}
      onCancel={QRNActionSheet.close}
      onDone={(chosen) => {
        QRNActionSheet.close();
        onDone(chosen);
      }}
    />,
    t('选择部位'),
  );
}
