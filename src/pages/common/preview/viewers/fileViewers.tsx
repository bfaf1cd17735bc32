import { FileViewer, type ViewerKind } from '../FileViewer';
import { loadDrawing, loadIntegration, loadModel, loadModelDrawing } from '../load/models';
import { loadConverted, loadGiven, loadPage } from '../load/pages';
import { partsOfIntegration, partsOfModel } from '../modelParts';
import type { PreviewProps } from '../previewProps';

const viewer = (kind: ViewerKind) => (props: PreviewProps) => <FileViewer {...props} kind={kind} />;

export const ModelViewer = viewer({ load: loadModel, missing: '加载模型失败', isOwn: true, partsOf: partsOfModel });
export const IntegrationViewer = viewer({ load: loadIntegration, isOwn: true, partsOf: partsOfIntegration });
export const DrawingViewer = viewer({ load: loadDrawing, missing: '加载模型失败', isOwn: true });
export const ModelDrawingViewer = viewer({ load: loadModelDrawing, isOwn: true });
export const PageViewer = viewer({ load: loadPage });
export const ConvertedViewer = viewer({ load: loadConverted });
export const CustomUrlViewer = viewer({ load: loadGiven });
