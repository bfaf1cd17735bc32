/*
 * Lists the firms of the current project and leads on to the people in them. Tapping a firm opens
 * its member list, and the search button opens the search by name. The page never calls
 * `onMentioned` itself: it only passes the callback on in the route parameters, and the page that
 * opens next reports the choice.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { color, inColumn } from '#/core/tokens';
import { getSupporters } from '#/services/projects';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { ListRowItem } from '#/widgets/rows/ListRowItem';
import { type OnMentioned, openMentionPicker } from './openMentionPicker';

interface Props {
  navigation: Navigator;
  route: { params?: { modelVersionId?: Id; onMentioned?: OnMentioned } };
}

const units = ['JSDW', 'SJDW', 'JLDW', 'SGDW'];

/** The firms of the project. Each opens the list of its people, who can be mentioned in a comment. */
export default function DocMarkupChooseDeptPage({ navigation, route }: Props) {
  // Both values are optional. Without a callback the lists still work, but a confirmed choice is
  // reported to nobody.
  const { modelVersionId = '', onMentioned } = route.params ?? {};
  // The constant query means that nothing on this page changes what is asked for. The project is
  // read inside the loader, so a later load uses the project that is current then.
  const list = useRecords({ load: () => getSupporters(storage.loadProject(), units), query: null });
  return (
    <View style={styles.page}>
      <PageHeader
        title={t('选择用户')}
        left={<BarItems.LeftBarItem text={t('取消')} onPress={() => storage.goBack(navigation)} />}
        right={
          <BarItems.RightBarItem
            text={t('搜索')}
            onPress={() => openMentionPicker(navigation, { modelVersionId }, onMentioned)}
          />
        }
      />
      <RecordList
        list={list}
        style={inColumn.form}
        renderRow={({ item: { id, name } }) => (
          <ListRowItem
            title={name ?? ''}
            onPress={() => storage.pushNext(navigation, 'DocMarkupChooseUserPage', { deptId: id, onMentioned })}
          />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.page } });
