/*
 * Offers the roles that `rolesFor` allows for a partner and saves the one that is tapped, without
 * a separate save button. Whether the route has a `corpItem` decides everything that differs: the
 * request, the messages, the role marked as chosen, and the page that follows.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { inColumn } from '#/core/tokens';
import { OpenChoices } from '#/forms/choices/OpenChoiceRow';
import { perform } from '#/records';
import { createCoperationCorps, type Partner, type ProjectFirm, updateCoperationCorps } from '#/services/projectSetup';
import type { UnitType } from '#/services/projects';
import { Page } from '#/widgets/Page';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { EntryRow } from '../EntryRow';
import type { SetupParams } from '../params';
import { rolesFor } from './kinds';

interface Props {
  navigation: Navigator;
  /** `corpItem` is set if the firm already belongs to the project and changes its role. */
  route: { key: string; params: SetupParams & { partner: Partner; corpItem?: ProjectFirm } };
}

/** The user chooses the role of a firm in the project, which is saved at once. */
export default function CorpTypeListPage({ navigation, route }: Props) {
  const { projectId, tenantId, partner, corpItem } = route.params;

  // The key of a new entry joins the page's route key and the role. With the route key 'r1',
  // 'SGDW' gives 'r1-SGDW' on each attempt from this page, while 'JLDW' gives another key. An
  // update sends no such key, and takes the partner's id if the firm has no `coperationId`.
  const change = (part: UnitType) =>
    corpItem
      ? perform(
          () => updateCoperationCorps(projectId, corpItem.id, part, corpItem.coperationId ?? partner.id, tenantId),
          {
            busy: t('...'),
            failed: t('修改协作单位信息失败'),
          },
        )
      : perform(() => createCoperationCorps(projectId, part, partner.id, tenantId, `${route.key}-${part}`), {
          busy: t('...'),
          done: t('添加成功'),
          failed: t('创建协作单位失败'),
        });
  const choose = useOneAtATime(async (part: UnitType) => {
    // After a failure the page stays open, so that the user can choose again.
    if (!(await change(part))) return;
    // A changed role leads back to the page before. A new firm leads to the list of the project's
    // firms, past the list of partners in between.
    if (corpItem) storage.goBack(navigation, route.key);
    else storage.pop(navigation, 'CoperationCorpListPage');
  });
  return (
    <Page navigation={navigation} title={t('指定单位角色')}>
      <ScrollView contentContainerStyle={styles.content}>
        <EntryRow title={partner.name} note={`${t('编码：')}${partner.code ?? ''}`} />
        <OpenChoices
          title={t('单位类型')}
          dataList={rolesFor(partner).map((one) => ({ ...one, name: t(one.name) }))}
          isChosen={(one) => one.coperationAuthEnum === corpItem?.coperationAuthEnum}
          onPress={(one) => void choose(one.coperationAuthEnum)}
        />
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({ content: inColumn.form });
