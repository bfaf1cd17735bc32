/*
 * The page splits its route parameters into a title and the rest, which it spreads into the
 * preview. A failed load comes back through `loadError`, which is the setter of the page's own
 * state, so an error replaces the preview with the failure view. Retrying clears that state, and
 * the preview is then mounted anew and starts from the beginning.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { PreviewComponent, type PreviewProps } from '#/preview/PreviewComponent';
import { PreviewFailedView } from '#/preview/PreviewFailedView';
import { PageHeader } from '#/widgets/header/PageHeader';

interface Props {
  navigation: Navigator;
  route: {
    params?: { name?: string } & Pick<PreviewProps, 'viewId' | 'fileId' | 'viewToken' | 'renewToken' | 'offlineUrl'>;
  };
}

/** A drawing that was derived from a model. It is loaded by its token, or from the package on the device. */
export default function ModelDrawingPreviewPage({ navigation, route: { params = {} } }: Props) {
  // `name` is taken out here, so the preview gets neither it nor a default; without it, the title
  // is empty.
  const { name = '', ...drawing } = params;
  const [error, setError] = useState<unknown>();
  return (
    <View style={styles.page}>
      <PageHeader title={name} column="full" onBack={() => storage.goBack(navigation)} />
      {error ? (
        <PreviewFailedView error={error} onRetry={() => setError(undefined)} />
      ) : (
        <PreviewComponent type="model_drawing" {...drawing} loadError={setError} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
