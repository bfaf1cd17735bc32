/*
 * Loads the types of work, offers them in a filter pane grouped by stage and opens the report page
 * for the tapped one. One tap is the whole choice, so the pane runs in single selection without
 * its action, cancel and finish parts. The section in the route item is not used here, only handed
 * on.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { statisticGraphicProgressInspectionTypes } from '#/services/progress';
import { PendingView } from '#/transport/network/PendingView';
import { FilterPaneView } from '#/widgets/filter/FilterPaneView';
import { useRecord } from '#/widgets/lists/useRecord';
import { Page } from '#/widgets/Page';
import { inspectionTypeGroups } from './inspectionTypes';

interface Props {
  navigation: Navigator;
  route: { params: { item?: { segmentId?: Id }; title?: string } };
}

/** The user chooses the type of work whose floors are reported next. */
export default function GraphicProgressStagePage({ navigation, route }: Props) {
  const { item, title } = route.params;
  const { record, error, retry } = useRecord({ load: statisticGraphicProgressInspectionTypes, query: null });
  return (
    <Page navigation={navigation} title={t('选择检查阶段')}>
      {record ? (
        <FilterPaneView
          filterInfo={{
            groups: inspectionTypeGroups({}, record),
            singleSelect: true,
            noAction: true,
            noCancel: true,
            noFinish: true,
            outerStyle: inColumn.reading,
          }}
          onPressItem={(_info, { value }) => {
            const { inspectionTypeId, inspectionTypeName } = value as {
              inspectionTypeId: Id;
              inspectionTypeName: string;
            };
            // The type goes out as lists of one, because the report page reads the first entry of
            // each. The title from the route is meant for that page; this one shows its own.
            storage.replaceNext(navigation, 'GraphicProgressReportPage', {
              item: { ...item, inspectionTypeId: [inspectionTypeId], inspectionTypeName: [inspectionTypeName] },
              title,
            });
          }}
        />
      ) : (
        <PendingView error={error} onRetry={retry} />
      )}
    </Page>
  );
}
