/*
 * Shows a page with two tabs, a web view of the bill list and a tab of checkpoints. The checkpoint
 * buttons and the page's own create action all end in `open`, which pushes `ThirdPage` with a
 * business code that selects the list or the form.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { ModulePage } from '#/records';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { NoDataView } from '#/widgets/NoDataView';
import { type CheckpointParams, CheckpointTab } from './CheckpointTab';

interface Props {
  navigation: Navigator;
  route: { params?: { title?: string } };
}

/** The menu entry of the web module that lists the bills. */
const LIST_MENU = -19887;
const LIST = 'homeConcealedWorkList';
const FORM = 'homeAddConcealedAcceptance';

/** Acceptance of concealed work, with web modules for its list and its form. */
export default function NewQualityModuleAcceptancePage({ navigation, route }: Props) {
  // The initializer runs only on the first render, so later changes of the route's params leave
  // the title as it was.
  const [title] = useState(() => route.params?.title || t('隐蔽验收清单'));
  const open = (businessCode: string, pageTitle: string, checkpoint?: CheckpointParams) => {
    const { qualityCheckpointId, qualityCheckpointName } = checkpoint ?? {};
    // Only the id and the name of the checkpoint are passed on. Without a checkpoint, `params` is
    // undefined.
    const params = checkpoint && { qualityCheckpointId, qualityCheckpointName };
    storage.pushNext(navigation, 'ThirdPage', { title: pageTitle, businessCode, params });
  };
  const create = (checkpoint?: CheckpointParams) => open(FORM, t('新建验收单'), checkpoint);
  const WebList = findViewByKey('ThirdView');

  return (
    <ModulePage
      navigation={navigation}
      tabs={[
        {
          title: t('验收清单'),
          header: title,
          icon: 'icon_tab_quality_list',
          // The lookup can come back empty, and the tab then tells the user that the client
          // version is too low.
          renderContent: () =>
            WebList ? (
              <WebList menuId={LIST_MENU} navigation={navigation} businessCode={LIST} />
            ) : (
              <NoDataView text={t('客户端版本过低，无法打开！')} />
            ),
        },
        {
          title: t('验收项目'),
          icon: 'icon_tab_check_point',
          renderContent: () => (
            <CheckpointTab
              navigation={navigation}
              type="acceptance_new"
              onShowList={(checkpoint) => open(LIST, title, checkpoint)}
              onCreate={create}
            />
          ),
        },
      ]}
      onCreate={AuthorityUtil.isNewQualityAcceptCreate() ? () => create() : undefined}
    />
  );
}
