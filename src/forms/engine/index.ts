/** Forms: their fields, values, checks and messages. */
export { useFieldMemory, useHighlight, useOpening, usePublish, useTopic, useUserSetParts } from './channel';
export { markFilledEarlier, markUserSet, validData } from './collect';
export { enteredContent, Form, type FormSettings, type Problems, refuseWithDialog, textOf } from './Form';
export { FormField } from './FormField';
export { FormFields } from './FormFields';
export { FormScrollView } from './FormScrollView';
export type { Field, FieldProps, FieldViewProps, SelectCallback, Values } from './field';
export { makeForm, useForm } from './useForm';
export { useKeptForm } from './useKeptForm';
export { type FormNavigation, leaveQuestions, type OtherWays, useLeaveQuestion } from './useLeaveQuestion';
export { useNextRow } from './useNextRow';
