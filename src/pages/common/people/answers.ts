import { useCallback, useMemo, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Reducer, UnknownAction } from 'redux';
import type { AppState } from '#/core/state';
import type { Answer, Answers, Branch } from './groups';

/** Everything that one opened picker has asked for. */
interface PeopleState {
  opening: number;
  answers: Answers;
}

declare module '#/core/state/types' {
  interface AppState {
    userListReducer: PeopleState;
    orgUserListReducer: PeopleState;
  }
}

type Slice = 'userListReducer' | 'orgUserListReducer';

interface AnswerAction extends UnknownAction {
  type: `${Slice}/answer`;
  opening: number;
  key: string;
  answer: Answer;
}

const nothing: Answers = {};

/** A newer picker begins anew, and what an older one still hears from the server is dropped. */
export const answersReducer =
  (slice: Slice): Reducer<PeopleState> =>
  (state = { opening: 0, answers: nothing }, action) => {
    if (action.type !== `${slice}/answer`) return state;
    const { opening, key, answer } = action as AnswerAction;
    if (opening < state.opening) return state;
    const answers = opening === state.opening ? state.answers : nothing;
    return { opening, answers: { ...answers, [key]: answer } };
  };

let openings = 0;
const nextOpening = () => {
  openings += 1;
  return openings;
};

/** The answers of this picker, and how it asks for more. What is on its way is not asked for twice. */
export function useAnswers(slice: Slice) {
  const [opening] = useState(nextOpening);
  const [asked] = useState(() => new Set<string>());
  const dispatch = useDispatch();
  const state = useSelector((all: AppState) => all[slice]);

  const ask = useCallback(
    async (key: string, load: () => Promise<Branch>) => {
      if (asked.has(key)) return;
      asked.add(key);
      const tell = (answer: Answer) => {
        dispatch<AnswerAction>({ type: `${slice}/answer`, opening, key, answer });
      };
      tell({ isLoading: true });
      try {
        tell({ branch: await load() });
      } catch (error) {
        asked.delete(key);
        tell({ error });
      }
    },
    [slice, opening, asked, dispatch],
  );
  const answers = state.opening === opening ? state.answers : nothing;
  return useMemo(() => ({ answers, ask }), [answers, ask]);
}
