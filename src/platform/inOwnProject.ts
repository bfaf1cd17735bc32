import { createContext, use, useState } from 'react';
import { ownTopic } from './internal/topics';

/** False while another project is open above the page. What the page loads then would belong to that project. */
export const InOwnProject = createContext(true);

/** Sent when a message about another project begins to load, and when it did not open. */
export const VISIT_CHANGED = ownTopic('visitChanged');

/**
 * Returns the value, or the earlier one while another project is open above the page. Use it for values whose change
 * makes the page load something: it then loads when the user is back.
 */
export function useInOwnProject<Value>(value: Value): Value {
  const isOwnProject = use(InOwnProject);
  const [kept, setKept] = useState({ value });
  if (isOwnProject && kept.value !== value) setKept({ value });
  return isOwnProject ? value : kept.value;
}
