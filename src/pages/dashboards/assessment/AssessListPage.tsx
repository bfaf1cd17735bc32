/*
 * Shows one project's figures split by role. It requests the 'title' statistics of the teams with
 * the filter from the previous page, and keeps only the roles of the project that was passed in. A
 * tap on a title opens the node list with the same filter, narrowed to this project and role, so
 * that the list matches the figures on the card.
 */
import { StyleSheet } from 'react-native';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { type RoleFigures, statisticPlanTasksStatistics, type TeamFigures } from '#/services/dashboards/internalPlans';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { Page } from '#/widgets/Page';
import type { PlanFilter } from '../filter/PlanFilterHeaderView';
import { CompletionCardView } from './CompletionCardView';

const keyOf = ({ roleId }: RoleFigures) => String(roleId);

interface Props {
  navigation: Navigator;
  route: { params: { project: TeamFigures; filter: PlanFilter } };
}

/** The people responsible for a project, and how well each meets their deadlines. */
export default function AssessListPage({ navigation, route }: Props) {
  const { project, filter } = route.params;
  const list = useRecords({
    // The page number is ignored, because the statistics request takes none.
    load: async (_page, query) => {
      const teams = await statisticPlanTasksStatistics('title', query);
      // A project that is missing from the answer, or has no roles, gives an empty list and not an
      // error.
      return teams.find(({ projectId }) => sameId(projectId, project.projectId))?.roles ?? [];
    },
    query: filter,
    keyOf,
  });
  return (
    <Page navigation={navigation} title={project.projectName}>
      <RecordList
        list={list}
        contentStyle={styles.list}
        renderRow={({ item: role }) => (
          <CompletionCardView
            title={role.responderTitle}
            rate={role.responderFinishedRate}
            figures={role}
            onTitle={() =>
              storage.pushNext(navigation, 'DevelopmentNodeListPage', {
                title: role.responderTitle,
                query: { ...filter, projectIds: [project.projectId], roleId: role.roleId },
              })
            }
          />
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
