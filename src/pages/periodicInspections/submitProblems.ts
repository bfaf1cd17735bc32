import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { loadNow, perform, runAction } from '#/records';
import {
  getSeasonInspectionQuestionList,
  type QuestionCategory,
  type SeasonInspectionTrace,
  submitQuestionCategory,
  submitQuestionList,
} from '#/services/periodicInspections';
import { SelectActionSheet } from '#/widgets/sheets/SelectActionSheet';
import { hasCategories, loadOpenCategories } from './categories';
import { inspectionsChanged } from './kinds';

interface Place {
  projectId: Id;
  isMonth: boolean;
}

/** Submits the problems of an inspection, by category if it has any. Others can work on them only after that. */
export async function submitProblems(trace: SeasonInspectionTrace, { projectId, isMonth }: Place): Promise<void> {
  const place = { projectId, traceId: trace.id, isMonth };
  const commit = async (category?: QuestionCategory) => {
    const work = () =>
      category ? submitQuestionCategory({ ...place, questionCategory: category.code }) : submitQuestionList(place);
    const texts = { busy: t('提交中...'), done: t('提交成功'), failed: t('提交失败') };
    await perform(work, texts);
    // Also after a failure, because the request may have arrived, or another user was faster.
    inspectionsChanged();
  };
  const ask = async (category?: QuestionCategory) => {
    const search = { ...place, page: 0, size: 1, questionCategories: category && [category.code] };
    const found = await loadNow(() => getSeasonInspectionQuestionList(search, isMonth));
    if (!found) return;
    // With one problem per page, the number of pages is the number of problems.
    const text = [
      `“${[trace.name, category?.name].filter(Boolean).join(' ')}”`,
      t('共{{count}}个问题，提交后不能再新增。', { count: found.totalElements ?? found.totalPages ?? 0 }),
      t('问题一旦提交将无法修改！'),
    ].join('\n');
    runAction({
      text: t('提交'),
      question: { title: t('是否确认提交？'), text, confirm: t('确定') },
      onPress: () => void commit(category),
    });
  };
  if (!hasCategories(trace)) return ask();

  const open = await loadNow(() => loadOpenCategories(trace, place));
  if (!open) return;
  SelectActionSheet.show(t('选择{{title}}', { title: t('问题类别') }), open, -1, (category) => void ask(category));
}
