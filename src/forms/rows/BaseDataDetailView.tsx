import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { AnyComponent } from '#/core/registry';
import { FailedView } from '#/widgets/lists/FailedView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { SeparatorItem } from '#/widgets/rows/SeparatorItem';
import type { FieldViewProps } from '../engine';
import { TitleView } from './simpleViews';

interface BillDetail {
  inspectionInfo?: { id?: Id };
  progressInfos?: { id?: Id }[];
}

interface Props extends FieldViewProps<BillDetail> {
  title?: string;
  id?: Id;
  inspectionType?: string;
  /** The view that draws the bill. */
  DetailView?: AnyComponent;
  /** Returns the bill if the page has loaded it, or a promise while it is loading. */
  loadDetailInfo?: () => BillDetail | null | undefined | Promise<BillDetail | null | undefined>;
}

/** The bill to which a form belongs. Its state determines the step that the form is for. */
export function BaseDataDetailView({ title = t('单据详情'), DetailView, loadDetailInfo, ...props }: Props) {
  const [detail, setDetail] = useState<BillDetail | null | undefined>(props.value);
  const [error, setError] = useState<unknown>();
  const [attempt, setAttempt] = useState(0);
  const { selectCallback, id, inspectionType } = props;

  // biome-ignore lint/correctness/useExhaustiveDependencies: loaded once per bill, and again when the user retries
  useEffect(() => {
    let isCurrent = true;
    const load = async () => {
      const loaded = await loadDetailInfo?.();
      if (!isCurrent || !loaded) return;
      setDetail(loaded);
      selectCallback?.(loaded, true, true);
    };
    setError(undefined);
    load().catch((failure) => isCurrent && setError(failure));
    return () => {
      isCurrent = false;
    };
  }, [id, inspectionType, attempt]);

  if (error) return <FailedView error={error} onRetry={() => setAttempt(attempt + 1)} />;
  return (
    <>
      <TitleView title={title} />
      <SeparatorItem type="full" />
      {detail && DetailView ? (
        <DetailView id={id} inspectionType={inspectionType} detail={detail} {...detail} />
      ) : (
        <LoadingView type="simple" />
      )}
    </>
  );
}
