/*
 * Loads the items that can be checked for one type of unit, shows them as a tree and hands the
 * chosen one to the callback in the route parameters. With a questionCategory the service is asked
 * for the matching items; without one, all types are loaded and reduced to the descendants of
 * parentCode. Either list is then given the links that the tree view needs.
 */
import { CheckpointTreeView, ItemAction } from '#/choosers/checkpoints';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import {
  getInstituteCodeAndTypes,
  getQuestionCategoryTypeList,
  type InstituteQuestionType,
} from '#/services/periodicInspections';
import { Page } from '#/widgets/Page';
import type { ChosenType } from './problemFields';

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params: {
      traceId: Id;
      isMonth: boolean;
      /** The type of the responsible unit. */
      parentCode: string;
      /** Only for inspections with categories. */
      questionCategory?: string;
      selectedCode?: string;
      callback: (type: ChosenType) => void;
    };
  };
}

/**
 * Collects all descendants, with a type directly before its own descendants, and leaves out the
 * starting type. For B under A and C under B, below(types, 'A') gives [B, C]. The parent codes
 * must not form a cycle, or the recursion would not end.
 */
const below = (types: readonly InstituteQuestionType[], code: string): InstituteQuestionType[] =>
  types.filter(({ parentCode }) => parentCode === code).flatMap((type) => [type, ...below(types, type.code)]);

/** The user chooses the checked item from those for the responsible type of unit. */
export default function ProblemTypePage({ navigation, route }: Props) {
  const { traceId, isMonth, parentCode, questionCategory, selectedCode, callback } = route.params;
  const load = async () => {
    const types = questionCategory
      ? await getQuestionCategoryTypeList({ questionCategory, parentCode, traceId, isMonth })
      : below(await getInstituteCodeAndTypes({ traceId }, isMonth), parentCode);
    // A parent outside the list is dropped, so its children become top entries. In the list [B, C]
    // from below, B gets no parentId because A is absent, while C gets parentId 'B' and B as its
    // group.
    return types.map((type) => ({
      ...type,
      id: type.code,
      parentId: types.some(({ code }) => code === type.parentCode) ? type.parentCode : undefined,
      group: types.find(({ code }) => code === type.parentCode),
    }));
  };
  // Serves items and groups alike; an entry without information gets no button.
  const renderInfo = ({ name, information }: Pick<InstituteQuestionType, 'name' | 'information'>) =>
    information && (
      <ItemAction
        icon="icon_benchmark"
        label={t('查看说明')}
        onPress={() => storage.pushNext(navigation, 'ProblemTypeInfoPage', { title: name, content: information })}
      />
    );
  return (
    <Page navigation={navigation} title={t('检查项目')}>
      <CheckpointTreeView
        load={load}
        startsOpen
        selected={{ id: selectedCode }}
        renderActions={renderInfo}
        renderGroupActions={renderInfo}
        onItem={({ code, name, group }) => {
          // The checks of a category have no groups.
          const parent = questionCategory ? undefined : group;
          // Passes on just code and name, not the fields added for the tree.
          callback({ leaf: { code, name }, parent: parent && { code: parent.code, name: parent.name } });
          storage.goBack(navigation, route.key);
        }}
      />
    </Page>
  );
}
