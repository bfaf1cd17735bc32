/*
 * Keeps server replies in the store, separated by picker opening and then by request key.
 * useAnswers draws a number for its opening, ask dispatches a loading state and then a branch or
 * an error under that number, and unmounting removes the whole entry. Two openings of the same
 * page therefore don't see each other's replies.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import type { Reducer, UnknownAction } from 'redux';
import type { AppState } from '#/core/state';
import { useIsOpen } from '#/platform/useIsOpen';
import type { Answer, Answers, Branch } from './groups';

/** The replies that each open picker has received from the server. */
type PeopleState = Readonly<Record<number, Answers>>;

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

interface CloseAction extends UnknownAction {
  type: `${Slice}/close`;
  opening: number;
}

export const answersReducer =
  (slice: Slice): Reducer<PeopleState> =>
  (state = {}, action) => {
    if (action.type === `${slice}/answer`) {
      const { opening, key, answer } = action as AnswerAction;
      return { ...state, [opening]: { ...state[opening], [key]: answer } };
    }
    if (action.type !== `${slice}/close`) return state;
    // Drops the entry of one opening and copies the rest, so the old state stays untouched.
    const { [(action as CloseAction).opening]: _closed, ...others } = state;
    return others;
  };

/**
 * One shared object, so a picker without replies gets the same reference on each render and memos
 * that depend on it stay valid.
 */
const nothing: Answers = {};
let openings = 0;
const nextOpening = () => {
  openings += 1;
  return openings;
};

/** The replies for this picker, and a function to load more. A pending request is not repeated. */
export function useAnswers(slice: Slice) {
  // Passes the function itself, so React draws the number on the first render and keeps it for
  // later ones.
  const [opening] = useState(nextOpening);
  const asked = useRef(new Set<string>());
  const isOpen = useIsOpen();
  const dispatch = useDispatch();
  const answers = useSelector((all: AppState) => all[slice][opening]) ?? nothing;

  useEffect(() => () => void dispatch<CloseAction>({ type: `${slice}/close`, opening }), [slice, opening, dispatch]);

  const ask = useCallback(
    async (key: string, load: () => Promise<Branch>) => {
      // The key is kept after a success too. Only a failure removes it, so only a failed request
      // can be sent again.
      if (asked.current.has(key)) return;
      asked.current.add(key);
      const setAnswer = (answer: Answer) => {
        // A reply that arrives after closing would create the removed entry anew, and nothing
        // would clear it.
        if (isOpen()) dispatch<AnswerAction>({ type: `${slice}/answer`, opening, key, answer });
      };
      setAnswer({ isLoading: true });
      try {
        setAnswer({ branch: await load() });
      } catch (error) {
        asked.current.delete(key);
        setAnswer({ error });
      }
    },
    [slice, opening, dispatch, isOpen],
  );
  return { answers, ask };
}
