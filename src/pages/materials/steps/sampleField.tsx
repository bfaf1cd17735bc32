import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { ChoiceRow } from '#/forms/choices/ChoiceRow';
import type { Field } from '#/forms/engine';
import { isMe } from '#/rights/persons';
import { getCoperationCorpsList } from '#/services/projects';
import { requireList } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';

type Firms = NonNullable<Awaited<ReturnType<typeof getCoperationCorpsList>>>['data'];
export type Colleague = NonNullable<NonNullable<Firms>[number]['coperationRoles']>[number];

/** The people of the user's own firm, himself first. */
export async function loadColleagues(): Promise<Colleague[]> {
  const firms = requireList(await getCoperationCorpsList(storage.loadProject(), ['JLDW'], true));
  const own = firms.find(({ coperationRoles = [] }) => coperationRoles.some(({ userId }) => isMe(userId)));
  const people = own?.coperationRoles ?? [];
  return [...people.filter(({ userId }) => isMe(userId)), ...people.filter(({ userId }) => !isMe(userId))];
}

/** Whether a sample goes to the laboratory, and who sends it. */
export const sampleField = (colleagues: readonly Colleague[]): Field => ({
  dataKey: 'sender',
  render: (field, change) => {
    const sender = field.value as Colleague | undefined;
    const turn = (isOn: boolean) => {
      if (isOn && !colleagues.length) Toast.info(t('您需要去PC端添加{{title}}数据', { title: t('送检人') }));
      change(isOn ? colleagues[0] : undefined, true);
    };
    return (
      <>
        <ListRowSwitchItem title={t('是否送检')} switchValue={!!sender} bottomSeparator="indent" onValueChange={turn} />
        {sender && (
          <ChoiceRow
            title={t('送检人')}
            dataList={colleagues}
            value={colleagues.find(({ userId }) => sameId(userId, sender.userId))}
            keyOf={({ userId }) => userId}
            selectCallback={(person) => change(person ?? undefined, true)}
          />
        )}
      </>
    );
  },
  convert: (value) => {
    const { userId, name } = value as Colleague;
    return { needTest: true, sendUserId: userId, sendUserName: name };
  },
});
