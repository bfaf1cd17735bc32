/*
 * Turns the route parameters of two pages, one for a drawing and one for a model, into one common
 * description of a file, and shows it under a header with the file's name. The two records name
 * their ids differently, so each page maps its own fields before it renders the shared component.
 * If loading fails, an error view takes the viewer's place until the user retries.
 */
import { useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { PreviewComponent, type PreviewProps } from '#/preview/PreviewComponent';
import { BrokenView } from '#/transport/network/BrokenView';
import { PageHeader } from '#/widgets/header/PageHeader';

type Shown = Pick<PreviewProps, 'type' | 'containerId' | 'fileId' | 'fileName' | 'versionIndex' | 'baseUrl'>;

/** Shows a file that a record refers to, without marks. */
function PlainPreview({ navigation, file }: { navigation: Navigator; file: Shown }) {
  // While this is true, the viewer is not in the tree. A retry sets it back to false, which mounts
  // a new viewer without state from the failed attempt.
  const [hasFailed, setFailed] = useState(false);
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={file.fileName} column="full" onBack={() => storage.goBack(navigation)} />
      {hasFailed ? (
        <BrokenView onRetry={() => setFailed(false)} />
      ) : (
        <PreviewComponent
          {...file}
          navigation={navigation}
          modelDrawingPage="ModelDrawingPreviewPage"
          loadError={() => setFailed(true)}
        />
      )}
    </View>
  );
}

interface DrawingProps {
  navigation: Navigator;
  route: {
    params: { versionId?: Id; baseUrl?: string; relevantBlueprint: { drawingKdocFileId?: Id; drawingName?: string } };
  };
}

export function RelevantBlueprintPreviewPage({ navigation, route }: DrawingProps) {
  const { versionId, baseUrl, relevantBlueprint } = route.params;
  const { drawingKdocFileId: fileId, drawingName: fileName } = relevantBlueprint;
  // The container of a drawing comes from versionId beside the blueprint, whereas a model carries
  // its versionId inside relevantModel.
  const file: Shown = { type: 'drawing', containerId: versionId, fileId, fileName, baseUrl };
  return <PlainPreview navigation={navigation} file={file} />;
}

interface ModelProps {
  navigation: Navigator;
  route: {
    params: {
      baseUrl?: string;
      relevantModel: { versionId?: Id; kdocFileId?: Id; modelName?: string; item?: { versionIndex?: Id } };
    };
  };
}

export function RelevantModelPreviewPage({ navigation, route }: ModelProps) {
  const { baseUrl, relevantModel } = route.params;
  const { versionId: containerId, kdocFileId: fileId, modelName: fileName, item } = relevantModel;
  // Without an item, versionIndex stays undefined and the rest of the description is still passed
  // on.
  const file: Shown = { type: 'model', containerId, fileId, fileName, versionIndex: item?.versionIndex, baseUrl };
  return <PlainPreview navigation={navigation} file={file} />;
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
