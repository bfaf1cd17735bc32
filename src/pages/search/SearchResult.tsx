import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { findViewByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { InfoHeading } from '#/pages/common/records';
import { requireData } from '#/services/request';
import { StatusActionButton } from '#/widgets/Buttons';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecord } from '#/widgets/lists/useRecord';
import type { SearchPart } from './parts';

const FIRST = 3;

interface Props {
  part: SearchPart;
  keywords: string;
  navigation: Navigator;
  /** Told how much there is to see. */
  onEnd: (title: string, count: number) => void;
}

/** What one feature has found: the first records as it draws them, and the way to all. */
export function SearchResult({ part, keywords, navigation, onEnd }: Props) {
  const { title, load, card, cardProps, more } = part;
  const { record, error, retry } = useRecord({
    load: async () => requireData(await load(storage.loadProject(), keywords, 0, FIRST)),
    query: null,
    reloadOn: ['updateData'],
  });
  const count = error && !record ? 1 : record?.content.length;
  useEffect(() => {
    if (count !== undefined) onEnd(title, count);
  }, [count, title, onEnd]);

  const Card = findViewByKey(card);
  if (!count || !Card) return null;
  const hasMore = (record?.totalElements ?? 0) > FIRST;
  return (
    <View>
      <InfoHeading text={t(title)} />
      {record ? (
        record.content.map((found) => <Card key={found.id} {...cardProps(found, keywords)} />)
      ) : (
        <FailedView error={error} onRetry={retry} />
      )}
      {hasMore && (
        <StatusActionButton
          noShadow
          text={t('查看更多')}
          style={styles.more}
          onClick={() => storage.pushNext(navigation, more, { keywords })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ more: { alignSelf: 'center', minWidth: 120 } });
