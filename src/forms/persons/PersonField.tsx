import { Keyboard, type StyleProp, type TextStyle, View } from 'react-native';
import { choiceOf, sameUnit } from '#/choosers/people/choice';
import type { Person } from '#/choosers/people/chooserParams';
import { SelectUsersView } from '#/choosers/people/SelectUsersView';
import { nameOf } from '#/choosers/people/showName';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { inBrackets } from '#/core/punctuation';
import type { MaybeNavigator } from '#/core/session';
import { color } from '#/core/tokens';
import type { SeparatorKind } from '#/widgets/rows/SeparatorItem';
import { SeparatorItem } from '#/widgets/rows/SeparatorItem';
import { useEditableValue } from '#/widgets/useEditableValue';
import type { FieldViewProps } from '../engine';
import { DetailLinkRow } from '../rows/DetailLinkRow';

export interface PersonFieldProps extends FieldViewProps<readonly Person[]> {
  title?: string;
  titleStyle?: StyleProp<TextStyle>;
  /** The initial people if the form has no value. */
  dataList?: readonly Person[] | null;
  required?: boolean;
  showStar?: boolean;
  placeholder?: string;
  /** If false, the field is read-only. */
  editable?: boolean;
  topSeparator?: SeparatorKind;
  bottomSeparator?: SeparatorKind;
  /** Only one person can be chosen. */
  single?: boolean;
  /** Shown after the name of a single person. */
  nameNote?: string;
  /** Shows the unit before the name. */
  fullTitle?: boolean;
  navigation?: MaybeNavigator;
}

interface PickerProps extends PersonFieldProps {
  /** The placeholder of a required field. */
  requiredText: string;
  /** Opens the page for choosing people. It passes the whole new choice to `answer`. */
  open: (chosen: readonly Person[], answer: (people: Person[]) => void) => void;
}

/** For people who were already chosen, keeps the more complete data of the form. */
const preferKnown = (people: readonly Person[], known: readonly Person[]): Person[] => {
  const { find } = choiceOf(known, sameUnit);
  return people.map((person) => find(person) ?? person);
};

/** A title with the people chosen for it. */
export function PersonField({ open, requiredText, ...props }: PickerProps) {
  const { title, required, editable = true, single = false, placeholder = t('请选择') } = props;
  const [people, setPeople, latest] = useEditableValue(props.value ?? props.dataList ?? []);

  const change = (next: readonly Person[]) => {
    setPeople(next);
    props.selectCallback?.(next, props.forceUpdate);
  };
  const choose = () => {
    Keyboard.dismiss();
    open(
      people.filter(({ userId }) => userId),
      (chosen) => change(preferKnown(chosen, latest.current)),
    );
  };
  const remove = ({ userId }: Person) => change(latest.current.filter((person) => !sameId(person.userId, userId)));

  const [first] = people;
  // A single person who is optional is shown as a tag, which has a button to remove it.
  const isFixed = !editable || required || props.showStar;
  const name = single && first && isFixed ? nameOf(first) : '';
  const note = name && props.nameNote && inBrackets(props.nameNote);
  const hasTags = people.length > 0 && !name;
  return (
    <>
      <DetailLinkRow
        title={title}
        titleStyle={props.titleStyle}
        content={hasTags ? t('{{count}}人', { count: people.length }) : [name, note].filter(Boolean).join('')}
        placeholder={editable ? (required && !first ? requiredText : placeholder) : ''}
        showStar={props.showStar}
        topSeparator={props.topSeparator}
        bottomSeparator={hasTags ? 'none' : (props.bottomSeparator ?? 'indent')}
        hideArrow={!editable}
        onPress={editable ? choose : undefined}
      />
      {hasTags && (
        <View style={{ backgroundColor: color.row }}>
          <SelectUsersView selectedUsers={people} simple={!props.fullTitle} onDelete={editable ? remove : undefined} />
          <SeparatorItem type={props.bottomSeparator ?? 'indent'} />
        </View>
      )}
    </>
  );
}
