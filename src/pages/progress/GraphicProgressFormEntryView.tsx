import { type MaybeNavigator, storage } from '#/core/session';
import { CreateBar } from '#/pages/common/records';

/** The way to a new report, below the list of them. */
export default function GraphicProgressFormEntryView({ navigation }: { navigation?: MaybeNavigator }) {
  return <CreateBar onPress={() => storage.pushNext(navigation, 'GraphicProgressAddPage')} />;
}
