/*
 * Makes the viewers by giving the shared `FileViewer` different kinds, each with its own loader
 * and, where needed, a message, a user agent or model parts. The kinds are created once when the
 * module loads, so a viewer passes the same object on each render.
 */
import { FileViewer, type ViewerKind } from '../FileViewer';
import { loadDrawing, loadIntegration, loadModel, loadModelDrawing } from '../load/models';
import { loadConverted, loadPage, loadPassedAddress } from '../load/pages';
import type { PreviewProps } from '../load/previewProps';
import { partsOfIntegration, partsOfModel } from '../modelParts';

/**
 * Call this at module level only: within a render it would make a new component type each time,
 * and React would discard the open page.
 */
const viewer = (kind: ViewerKind) => (props: PreviewProps) => <FileViewer {...props} kind={kind} />;

const phone = 'User-Agent: Mozilla/5.0 (iPhone; CPU iPhone OS 11_0 like Mac OS X)';
const computer =
  'Mozilla/5.0 (Windows NT 6.1; WOW64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/67.0.3396.99 Safari/537.36';

export const ModelViewer = viewer({ load: loadModel, missing: '加载模型失败', isOwn: true, partsOf: partsOfModel });
export const IntegrationViewer = viewer({ load: loadIntegration, isOwn: true, partsOf: partsOfIntegration });
export const DrawingViewer = viewer({ load: loadDrawing, missing: '加载模型失败', isOwn: true });
export const ModelDrawingViewer = viewer({ load: loadModelDrawing, isOwn: true });
export const PageViewer = viewer({ load: loadPage });
export const ConvertedViewer = viewer({ load: loadConverted });
export const CustomUrlViewer = viewer({ load: loadPassedAddress, userAgent: phone });
/** Office documents use the desktop pages, because the mobile ones leave out what does not fit. */
export const OfficeViewer = viewer({ load: loadPage, userAgent: computer });
