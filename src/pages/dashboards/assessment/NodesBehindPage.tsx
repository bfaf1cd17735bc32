import type { Navigator } from '#/core/session';
import type { InternalNodeQuery } from '#/services/dashboards/internalPlans';
import { Page } from '#/widgets/Page';
import { InternalNodeListView } from '../internal/InternalNodeListView';

interface Props {
  navigation: Navigator;
  route: { params: { title?: string; query: InternalNodeQuery } };
}

/** The nodes that are counted in the figures of a department or a team member. */
export default function NodesBehindPage({ navigation, route }: Props) {
  const { title = '', query } = route.params;
  return (
    <Page navigation={navigation} title={title}>
      <InternalNodeListView params={query} />
    </Page>
  );
}
