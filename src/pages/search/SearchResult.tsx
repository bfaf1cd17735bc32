import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { findViewByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { InfoHeading } from '#/records';
import { loadModuleRights } from '#/rights/pageRights';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecord } from '#/widgets/lists/useRecord';
import type { SearchPart } from './parts';

const FIRST = 3;

interface Props {
  part: SearchPart;
  keywords: string;
  navigation: Navigator;
  /** Called with the number of results. */
  onEnd: (title: string, count: number) => void;
}

/** Loads a page of a feature's results, with the rights that their cards need. */
export const loadFound = async ({ load, moduleCode }: SearchPart, keywords: string, page: number, size: number) => {
  const [found] = await Promise.all([
    load(storage.loadProject(), keywords, page, size),
    loadModuleRights(moduleCode).catch((error) => logError('rights of what was found', error)),
  ]);
  return found;
};

/** If the user may not see the records of a feature, it has no results. */
const isForbidden = (error: unknown): boolean => Object(error).response?.status === 403;

/** The first results of one feature, with a link to all of them. */
export function SearchResult({ part, keywords, navigation, onEnd }: Props) {
  const { title, card, cardProps, more = 'SearchPartPage' } = part;
  const { record, error, retry } = useRecord({
    load: () => loadFound(part, keywords, 0, FIRST),
    query: null,
    reloadOn: [part.changed],
  });
  const count = error && !record ? Number(!isForbidden(error)) : record?.content.length;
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
          onClick={() => storage.pushNext(navigation, more, { keywords, part: title })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ more: { alignSelf: 'center', minWidth: 120 } });
