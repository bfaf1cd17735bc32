/*
 * Two routes lead to the same element page and differ only in the sort of file, with empty
 * parameters standing in when a route has none.
 */
import type { Navigator } from '#/core/session';
import { ElementPage } from './ElementPage';
import type { ElementParams } from './params';

interface Props {
  navigation: Navigator;
  route: { params?: ElementParams };
}

export const RelevantModlePage = ({ navigation, route: { params = {} } }: Props) => (
  <ElementPage file="model" navigation={navigation} params={params} />
);

export const RelevantBlueprintPage = ({ navigation, route: { params = {} } }: Props) => (
  <ElementPage file="drawing" navigation={navigation} params={params} />
);
