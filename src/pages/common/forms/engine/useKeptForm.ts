import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { clearData, formKey, loadData, saveData } from '#/platform/interruptedForm';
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
  // The page may also close because its user has left.
  const [page] = useState(() => ({ name, params, key: formKey.current() }));
  const [ready, setReady] = useState(!params.isRecover);

  useEffect(() => {
    if (!page.params.isRecover) return;
    const restore = async () => {
      const kept = await loadData(page.key);
      if (kept?.pageData.name !== page.name) return;
      form.restore(kept.formData);
      if (kept.submitKey) form.idempotencyKey = kept.submitKey;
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
      const { name: pageName, params: given, key } = page;
      const wasKept = isKept;
      isKept = form.isChanged();
      if (isKept) {
        const { isRecover: _isRecover, ...navigationData } = given;
        const record = { navigationData, formData: form.toRecord(), submitKey: form.idempotencyKey };
        saveData({ pageData: { name: pageName }, ...record }, key).catch(note);
      } else if (wasKept) clearData(key).catch(note);
    };
    const end = form.subscribe(() => {
      clearTimeout(timer);
      if (form.isChanged()) timer = setTimeout(keep, PAUSE);
      else keep();
    });
    return () => {
      end();
      keep();
    };
  }, [form, page]);

  return ready;
}
