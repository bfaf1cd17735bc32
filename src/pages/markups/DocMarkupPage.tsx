import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DOC_MARKUP_LIST_TYPES } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { getModelMarkups, type Markup, type MarkupListType, type MentionUser } from '#/services/markups';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { MarkupCard } from './MarkupCard';
import { canShowPlace, openMarkedPlace } from './openMarkedPlace';
import { MARKUPS_CHANGED, type MarkupDocument, placeOf } from './target';

const keyOf = ({ markupId }: Markup) => String(markupId);
const changes = [MARKUPS_CHANGED];

interface ListProps {
  navigation: Navigator;
  document: MarkupDocument;
  type: MarkupListType;
}

function DocMarkupListView({ navigation, document, type }: ListProps) {
  const list = useRecords({
    load: () => getModelMarkups(placeOf(document), type),
    query: null,
    keyOf,
    reloadOn: changes,
  });
  const open = (markup: Markup, reply: boolean) =>
    storage.pushNext(navigation, 'DocMarkupDetailPage', { ...document, markup, reply });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      empty={<NoDataView text={t('暂无批注信息')} />}
      contentStyle={styles.list}
      renderRow={({ item }) => (
        <MarkupCard
          markup={item}
          document={document}
          onPress={() => open(item, false)}
          onReply={() => open(item, true)}
          onShowPlace={canShowPlace(document) ? () => openMarkedPlace(navigation, document, item) : undefined}
        />
      )}
    />
  );
}

const tabs = DOC_MARKUP_LIST_TYPES.map(({ title, key }) => ({ title, state: key }));

/** The markups of a document: all of them, the user's own, and those that mention the user. */
export default function DocMarkupPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { params: MarkupDocument };
}) {
  const [mentioned] = useState<MentionUser[]>([]);
  const document = { ...route.params, isIntegration: route.params.type === 'integration', mentioned };
  return (
    <View style={styles.page}>
      <PageHeader title={t('批注')} onBack={() => storage.goBack(navigation)} />
      <StateTabs
        tabs={tabs.map((tab) => ({ ...tab, title: t(tab.title) }))}
        renderList={({ state }) => <DocMarkupListView {...{ navigation, document }} type={state as MarkupListType} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page }, list: { paddingTop: 10 } });
