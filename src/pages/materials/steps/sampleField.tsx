/*
 * Provides the form field that asks whether a sample goes to the laboratory and who sends it. Its
 * value is a person while the switch is on and undefined while it is off, so a single value
 * answers both questions. Switching on for the first time stores an empty person, which the row of
 * choices replaces with the first colleague, the user.
 */
import { useRef } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { ChoiceRow } from '#/forms/choices/ChoiceRow';
import { useChoices } from '#/forms/choices/useChoices';
import type { Field } from '#/forms/engine';
import { isMe } from '#/rights/persons';
import { type Person, presentMembersOf } from '#/services/people';
import { getCoperationCorpsList } from '#/services/projects';
import { ListRowSwitchItem } from '#/widgets/rows/ListRowSwitchItem';

/** The members of the user's own firm. The user is the first. */
async function loadColleagues(): Promise<Person[]> {
  const firms = await getCoperationCorpsList(storage.loadProject(), ['JLDW'], true);
  // Takes the first firm in which the user is present. If there is none, the list is empty.
  const people = firms.map(presentMembersOf).find((members) => members.some(({ userId }) => isMe(userId))) ?? [];
  return [...people.filter(({ userId }) => isMe(userId)), ...people.filter(({ userId }) => !isMe(userId))];
}

interface SampleProps {
  /** Has no name until the colleagues are loaded. */
  sender?: Person;
  onChange: (sender: Person | undefined) => void;
}

function SampleRows({ sender, onChange }: SampleProps) {
  const colleagues = useChoices<Person>([], loadColleagues);
  // Remembers the chosen person while the switch is off, so that switching it on again brings back
  // the same one.
  const last = useRef(sender);
  const choose = (person: Person | undefined) => {
    last.current = person;
    onChange(person);
  };
  return (
    <>
      <ListRowSwitchItem
        title={t('是否送检')}
        switchValue={!!sender}
        bottomSeparator="indent"
        onValueChange={(isOn) => onChange(isOn ? (last.current ?? {}) : undefined)}
      />
      {sender && (
        <ChoiceRow
          title={t('送检人')}
          choices={colleagues}
          value={sender}
          keyOf={({ userId }) => userId}
          auto="first"
          showRequired
          selectCallback={(person) => choose(person ?? undefined)}
        />
      )}
    </>
  );
}

/** Whether a sample is sent to the laboratory, and by whom. */
export const sampleField = (): Field => ({
  dataKey: 'sender',
  render: (field, change) => (
    <SampleRows sender={field.value as Person | undefined} onChange={(sender) => change(sender, true)} />
  ),
  convert: (value) => {
    const { userId, name } = value as Person;
    return { needTest: true, sendUserId: userId, sendUserName: name };
  },
  // An empty person has no id and is refused here, for example while the colleagues are still
  // loading. With the switch off there is nothing to check.
  valid: (converted) => (converted && !converted.sendUserId ? t('请选择{{title}}', { title: t('送检人') }) : undefined),
});
