/*
 * Builds form fields for photos, videos, descriptions and attachments, so that different forms can
 * share them. Each function returns field definitions for the form engine: a key, a way to draw
 * the value, and a convert function that turns the value into the part of the record that is sent.
 * The tenant's settings are read when a field is built, so a form that is already open keeps the
 * settings it started with.
 */
import { t } from '#/core/i18n';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { FacilityFormField } from '#/core/tenantConfig/facilityForm';
import type { Field } from '#/forms/engine';
import { AttachmentChooserView } from '#/forms/media/AttachmentChooserView';
import type { AttachmentFileEntry } from '#/forms/media/AttachmentsView';
import { needed } from '#/forms/plainFields';
import { viewField } from '#/forms/viewField';
import { WaterMarkManager } from '#/services/photoWatermark';

interface PhotoOptions {
  title: string;
  /** Error message if there are no photos. */
  missing?: string;
  /** The name of the setting with example photos. */
  placards?: string;
  /**
   * The highest number of photos that can be selected, 9 if it is left out.
   */
  max?: number;
}

/** The tenant's title for a field of a delivery. */
export const formTitle = (key: FacilityFormField) => TenantCustomConfig.titleOf('facilityConfig', 'form', key);

const MAX_PHOTOS = 9;

/**
 * The caller chooses the key, and convert returns the files under the same key. With
 * 'livePictures', for example, the result is { livePictures: files }.
 */
export const photos = (dataKey: string, { title, missing, placards, max = MAX_PHOTOS }: PhotoOptions): Field => {
  const { images } = TenantCustomConfig.facilityCustomConfig().form;
  const field = viewField('ImagesSelectView', {
    dataKey,
    props: {
      title,
      isTitled: true,
      placards,
      maxSelectedCount: max,
      needEdit: images.needEdit,
      needSave: images.needSave,
      watermarkSetting: WaterMarkManager.getQualityFacilityWatermarkSetting(),
    },
    convert: (files) => ({ [dataKey]: files }),
  });
  // A message makes the photos required. Without one, the field is optional.
  return missing ? needed(field, missing) : field;
};

export const video = (): Field =>
  viewField('VideosSelectView', {
    dataKey: 'videos',
    value: [],
    props: { title: t('视频') },
    convert: (videos) => ({ videos }),
  });

const MAX_TEXT = 250;

export const description = (title: string, placeholder: string): Field =>
  viewField('TextareaView', {
    dataKey: 'description',
    value: '',
    props: { title, placeholder, maxLength: MAX_TEXT },
    // Spaces and line breaks at both ends are dropped from the sent text, while the field itself
    // keeps what the user typed.
    convert: (text) => ({ description: text.trim() }),
  });

/** Attachments, which the record stores as text. */
export const attachments = (maxLength: number): Field[] => {
  // Returns a list instead of a single field, so that callers can spread the result whether or not
  // the tenant uses attachments.
  if (!TenantCustomConfig.facilityCustomConfig().form.attachments.enable) return [];
  return [
    {
      dataKey: 'attachments',
      render: (field, change) => (
        <AttachmentChooserView
          title={formTitle('attachments')}
          maxLength={maxLength}
          files={(field.value ?? []) as AttachmentFileEntry[]}
          onChange={(files) => change(files)}
        />
      ),
      // Turns the list into JSON text, so an empty list is sent as the text [] and not as an
      // array.
      convert: (files) => ({ attachments: JSON.stringify(files) }),
    },
  ];
};
