import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { previewImages, type StoredMedia } from '#/media/previewImages';
import type { DocPrivilege } from '#/services/documents';

/** One of the models in a building's integrated model. */
interface IntegratedModel {
  integrateId?: Id;
  sourceId?: Id;
  name: string;
}

/** A document, as the preview pages identify it. */
export interface FileOption {
  /** The file's project, if it may differ from the current one. */
  projectId?: Id;
  containerId?: Id;
  fileId?: Id;
  versionIndex?: Id;
  integrateId?: Id;
  sourceId?: Id;
  name?: string;
  size?: number;
  digest?: string;
  userPrivilege?: DocPrivilege;
  moduleCode?: string;
  baseUrl?: string;
  versionId?: Id;
  /** "integrationModel" for several models that are shown as one. */
  modelType?: string;
  versionItem?: unknown;
  /** For an integrated model: its buildings, and the one to show first. */
  buildingName?: string;
  integrationMapping?: readonly IntegratedModel[];
}

/** A file attached to a record. */
export interface Attachment extends StoredMedia {
  containerId?: Id;
  name?: string;
  extension?: string;
}

const pictures = ['jpg', 'jpeg', 'png'];

/** Some records store the extension apart from the name. */
export const fullName = ({ name, extension }: Attachment): string | undefined =>
  name?.includes('.') || !extension ? name : `${name ?? ''}.${extension}`;

function showsModels(): boolean {
  return TenantCustomConfig.commonCustomConfig().vistrel?.enable !== false;
}

/** Opens a file on the page that can show it. */
export const DocEntry = {
  attachmentFilePreview(navigation: MaybeNavigator, args: { file?: Attachment }): void {
    const { file } = args;
    const extension = String(file?.extension).toLowerCase();
    if (pictures.includes(extension)) void previewImages([{ ...file, type: 'image' }], 0);
    else if (extension === 'mp4') void previewImages([{ ...file, type: 'video' }], 0);
    else if (file && !showsModels()) {
      const { containerId, objectId: fileId } = file;
      storage.pushNext(navigation, 'DocFilePreviewPage', {
        fileOptions: { containerId, fileId, name: fullName(file), size: 0 },
        moduleCode: 'Tellan_Document_For_Mobile',
        file,
      });
    } else storage.pushNext(navigation, 'AttachmentFilePreviewPage', args);
  },

  docFilePreview(
    navigation: MaybeNavigator,
    options: FileOption = {},
    _unused?: unknown,
    xdata = '',
    file?: { name?: string; suffix?: string },
  ): void {
    const { moduleCode, baseUrl, containerId, versionId, integrateId } = options;
    const common = { fileOptions: { ...options, xdata }, moduleCode, file };
    if (options.modelType !== 'integrationModel') {
      storage.pushNext(navigation, 'DocFilePreviewPage', common);
      return;
    }
    storage.pushNext(navigation, 'RelevantIntegrateModelPage', {
      ...common,
      relevantData: { baseUrl },
      relevantFile: { workspaceId: containerId, versionIndex: versionId, integrateId, name: ' ' },
    });
  },

  /** Replaces the current preview with another one. */
  docFilePreviewReplace(navigation: MaybeNavigator, options: FileOption = {}, xdata = ''): void {
    const { moduleCode } = options;
    storage.replaceNext(navigation, 'DocFilePreviewPage', { fileOptions: { ...options, xdata }, moduleCode });
  },
};
