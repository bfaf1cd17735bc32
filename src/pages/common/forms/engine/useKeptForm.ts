import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { clearData, loadData, saveData } from '#/platform/interruptedForm';
import type { Form } from './Form';

/** Pause in the user's input after which the form is kept. */
const PAUSE = 500;

interface FormPage {
  name: string;
  /** What the page was opened with; `isRecover` asks for the form that was kept. */
  params?: { isRecover?: boolean; [param: string]: unknown };
}

const note = (error: unknown) => logError('the unfinished form', error);

/**
 * Keeps the changed form on the device until it is sent or given up, so that it survives the end of the client. Answers
 * whether the form can be shown: a kept one has to be read first.
 */
export function useKeptForm(form: Form, { name, params = {} }: FormPage): boolean {
  const [page] = useState({ name, params });
  const [ready, setReady] = useState(!params.isRecover);

  useEffect(() => {
    if (!page.params.isRecover) return;
    const restore = async () => {
      const kept = await loadData();
      if (kept?.pageData.name === page.name) form.restore(kept.formData);
    };
    restore()
      .catch(note)
      .finally(() => setReady(true));
  }, [form, page]);

  useEffect(() => {
    let isKept = Boolean(page.params.isRecover);
    let timer: ReturnType<typeof setTimeout> | undefined;
    const keep = () => {
      clearTimeout(timer);
      const { isRecover: _isRecover, ...navigationData } = page.params;
      const changed = form.isChanged();
      if (changed) saveData({ pageData: { name: page.name }, navigationData, formData: form.toRecord() }).catch(note);
      else if (isKept) clearData().catch(note);
      isKept = changed;
    };
    const end = form.subscribe(() => {
      clearTimeout(timer);
      timer = setTimeout(keep, PAUSE);
    });
    return () => {
      end();
      keep();
    };
  }, [form, page]);

  return ready;
}
