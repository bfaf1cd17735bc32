/*
 * Builds the form in which a text and one photo are added to a node, for pages that differ in how
 * they load and save. The node from load fills the fields through pictureOf. On sending, check
 * runs over the values, the photos are uploaded, and their records go to save together with the
 * text.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { plainText } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { type HeadEntry, StepPage, type StepPageProps } from '#/records';
import type { BillFileRecord } from '#/services/bills';
import { WaterMarkManager } from '#/services/photoWatermark';

/** Uploads photos and returns their records for this project. */
export const uploadPhotos = async (files: unknown, projectId: Id): Promise<BillFileRecord[]> =>
  (await sendFiles(files as MediaFile[])).map((file) => ({
    ...file,
    targetId: projectId,
    targetType: '',
    uploadId: '',
  }));

interface Picture {
  description?: string;
  files: MediaFile[];
}

interface Props<Node> extends StepPageProps {
  load: () => Promise<Node>;
  head: HeadEntry[];
  /**
   * Picks the text and the photos that the form starts with out of the loaded node.
   */
  pictureOf: (node: Node) => Picture;
  /** A photo or a text is required. */
  required?: boolean;
  /**
   * Gets the records of uploaded photos, not the local files. An emptied text arrives as an empty
   * string.
   */
  save: (changes: { description: string; files: BillFileRecord[] }, node: Node, submitKey: string) => Promise<unknown>;
}

/** A form with a text and a photo that show the progress of a node. */
export const PicturePage = <Node extends { projectId: Id }>({
  load,
  head,
  pictureOf,
  required,
  save,
  ...page
}: Props<Node>) => (
  <StepPage<Node>
    {...page}
    title={t('现场照片')}
    load={load}
    isShared
    head={() => head}
    fields={(_form, node) => [
      plainText('description', {
        title: t('描述信息'),
        placeholder: t('请输入描述信息'),
        value: pictureOf(node).description,
      }),
      viewField('ImagesSelectView', {
        dataKey: 'files',
        value: pictureOf(node).files,
        props: {
          title: t('现场照片'),
          maxSelectedCount: 1,
          watermarkSetting: WaterMarkManager.getProgressWatermarkSetting(),
        },
        // The key must stay "files", because check and send read the photos from there.
        convert: (photos) => ({ files: photos }),
      }),
    ]}
    check={(values) =>
      required && !values.description && !(values.files as unknown[] | undefined)?.length
        ? t('请填写描述信息或图片')
        : undefined
    }
    buttons={() => [{ text: t('完成'), tone: 'main' }]}
    send={async (values, node, submitKey) => {
      // The upload has to finish first, since save needs the stored records. If it throws, save
      // isn't called.
      const stored = await uploadPhotos(values.files, node.projectId);
      await save({ description: String(values.description ?? ''), files: stored }, node, submitKey);
      return true;
    }}
  />
);
