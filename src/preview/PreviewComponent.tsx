/*
 * Chooses the viewer for a file and hands all props on to it. The type is first normalized from
 * the given type and the file name, then looked up in a table, with a general page viewer as the
 * fallback.
 */
import type { ComponentType } from 'react';
import type { PreviewProps } from './load/previewProps';
import { convertPreviewType, type PreviewType } from './previewTypes';
import {
  ConvertedViewer,
  CustomUrlViewer,
  DrawingViewer,
  IntegrationViewer,
  ModelDrawingViewer,
  ModelViewer,
  OfficeViewer,
  PageViewer,
} from './viewers/fileViewers';
import { PictureViewer } from './viewers/PictureViewer';
import { VideoViewer } from './viewers/VideoViewer';

export type { PreviewHandle, PreviewProps, PropertyGroup } from './load/previewProps';

/** Viewers by type. For all other files, the server converts the content to a page. */
const viewers: Partial<Record<PreviewType, ComponentType<PreviewProps>>> = {
  model: ModelViewer,
  relevant_model: ModelViewer,
  drawing: DrawingViewer,
  relevant_drawing: DrawingViewer,
  model_drawing: ModelDrawingViewer,
  integration: IntegrationViewer,
  custom_url: CustomUrlViewer,
  word: OfficeViewer,
  xls: OfficeViewer,
  ppt: OfficeViewer,
  image: PictureViewer,
  mp4: VideoViewer,
  kkfile: ConvertedViewer,
};

/** Shows a file in the viewer for its type. */
export function PreviewComponent(props: PreviewProps) {
  // Must come before the lookup, because the table's keys are converted types and not the raw
  // prop.
  const type = convertPreviewType(props.type, props.fileName);
  // The table is partial, so a type without an entry gives undefined here.
  const Viewer = viewers[type] ?? PageViewer;
  // The type follows the spread so that the converted one replaces the caller's.
  return <Viewer {...props} type={type} />;
}
