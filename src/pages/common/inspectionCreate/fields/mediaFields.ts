/*
 * Builds the title, photo and video fields with which a bill takes its media. Each of the two
 * media fields converts what was picked into a part of the bill's body, and its check reads the
 * files back out of that part.
 */
import { t } from '#/core/i18n';
import type { BillBody } from '#/services/bills';
import type { Field, Values } from '../../forms/engine';
import { viewField } from '../../forms/viewField';
import { type MediaFile, uploadProblem } from '../../media/mediaFile';

interface PhotoSettings {
  enable?: boolean;
  title?: string;
  placeholder?: string;
  require?: boolean;
  tip?: string;
  disableAlbumSheet?: boolean;
  /** Refuses the form while photos are on their way, in place of waiting for them. */
  isV2?: boolean;
}

interface Source {
  settings: PhotoSettings;
  watermarkSetting: unknown;
  files?: BillBody['files'];
  videos?: BillBody['videos'];
}

const MAX_PHOTOS = 9;

/**
 * A missing result and a missing key both count as no files, so the checks can ask for a length at
 * once.
 */
const listOf = (converted: Values | null, key: string) => (converted?.[key] ?? []) as MediaFile[];

/** Photos and a video, which are sent while the user goes on with the form. */
export const mediaFields = ({ settings, watermarkSetting, files, videos }: Source): Field[] => {
  const { enable, require: isRequired, disableAlbumSheet, isV2 } = settings;
  if (!enable) return [];
  const isShowAlbumSheet = !disableAlbumSheet;
  return [
    viewField('TitleView', {
      dataKey: 'photoTitle',
      props: {
        title: settings.placeholder || settings.title || t('现场照片'),
        showStar: isRequired,
        style: titleStyle,
      },
    }),
    viewField('ImagesSelectView', {
      dataKey: 'files',
      value: files ?? [],
      props: {
        title: t('现场照片'),
        maxSelectedCount: MAX_PHOTOS,
        needUpload: true,
        watermarkSetting,
        isShowAlbumSheet,
      },
      convert: (photos) => ({ files: photos }),
      valid: (converted) => {
        const photos = listOf(converted, 'files');
        // Comes before the look at uploads: a required but empty list gives the tip, whatever isV2
        // says.
        if (isRequired && !photos.length) return settings.tip || t('您还未选择现场照片！');
        return isV2 ? uploadProblem(photos) : undefined;
      },
    }),
    viewField('VideosSelectView', {
      dataKey: 'videos',
      value: videos ?? [],
      props: { isShowAlbumSheet },
      convert: (recorded) => ({ videos: recorded }),
      // A video is not required at any setting; without isV2 this check finds nothing to refuse.
      valid: (converted) => (isV2 ? uploadProblem([], listOf(converted, 'videos')) : undefined),
    }),
  ];
};

const titleStyle = { marginBottom: -10 };
