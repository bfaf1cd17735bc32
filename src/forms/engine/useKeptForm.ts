import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { onAppState } from '#/platform/shell';
import { clearData, formKey, holdForm, loadData, saveData } from '#/platform/storage/interruptedForm';
import { Toast } from '#/widgets/overlay/Toast';
import type { Form } from './Form';

/** While the user types, the form is written no more often than this. */
const PAUSE = 500;

/** What a page is opened with to bring a form back. */
interface KeptParams {
  isRecover?: boolean;
  /** Which one. */
  keptForm?: string;
}

interface FormPage {
  name: string;
  params?: KeptParams;
}

interface OpenedPage extends Required<FormPage> {
  /** Whose form it is: one person's in one project. */
  owner: string;
}

const note = (error: unknown) => logError('the unfinished form', error);

/** Writes the form whenever it has changed, and forgets it once nothing is left to lose. The result ends this. */
const keepForm = (form: Form, { name, params, owner }: OpenedPage): (() => void) => {
  const { isRecover: _isRecover, ...opened } = params;
  /** The key under which the device has it; once the server has taken it, the form goes on under another one. */
  let keptAs = form.isChanged() ? form.submitKey : undefined;
  let lastTime = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const keep = (atOnce = false) => {
    clearTimeout(timer);
    timer = undefined;
    lastTime = Date.now();
    const submitKey = form.isChanged() ? form.submitKey : undefined;
    if (keptAs && keptAs !== submitKey) clearData(keptAs, owner).catch(note);
    keptAs = submitKey;
    if (!submitKey) return;
    const navigationData = { ...opened, keptForm: submitKey };
    saveData({ pageData: { name }, navigationData, formData: form.toRecord(), submitKey }, owner, atOnce).catch(note);
  };
  const ends = [
    form.subscribe(() => {
      const wait = lastTime + PAUSE - Date.now();
      if (wait <= 0 || !form.isChanged()) keep();
      else timer ??= setTimeout(keep, wait);
    }),
    // The page may end without another word.
    onAppState((state) => state !== 'active' && keep(true)),
  ];
  return () => {
    for (const end of ends) end();
    keep();
    // It may still be waiting for its photos; nobody is there to send it for.
    form.leave();
  };
};

type LetGo = (() => void) | undefined;

/**
 * Holds the form under its present key, so that other windows leave it alone. Under the one before, the queue may send
 * what it holds by now. The result ends this.
 */
const holdKeys = (form: Form, first: LetGo): (() => void) => {
  let key = form.submitKey;
  let held: Promise<LetGo> = Promise.resolve(first);
  const release = () => void held.then((letGo) => letGo?.()).catch(note);
  const end = form.subscribe(() => {
    if (key === form.submitKey) return;
    release();
    key = form.submitKey;
    held = holdForm(key);
  });
  return () => {
    end();
    release();
  };
};

/** Fills the form with what was kept under the name; not while it is open in another window. */
const bringBack = async (form: Form, { name, params, owner }: OpenedPage): Promise<void> => {
  const { isRecover, keptForm } = params;
  if (!isRecover || !keptForm) return;
  const kept = await loadData(keptForm, owner);
  if (kept?.pageData.name !== name) return;
  form.submitKey = keptForm;
  form.restore(kept.formData);
};

/**
 * Keeps the changed form on the device until it is sent or given up, so that it survives the end of the client, photos
 * and all. Answers whether the form can be shown: a kept one has to be read first.
 */
export function useKeptForm(form: Form, { name, params = {} }: FormPage): boolean {
  // The page may also close because its user has left.
  const [page] = useState(() => ({ name, params, owner: formKey.current() }));
  const [ready, setReady] = useState(false);

  useEffect(() => {
    let isOpen = true;
    const ends: (() => void)[] = [];
    const end = () => {
      for (const one of ends.splice(0)) one();
    };
    let letGo: LetGo;
    const open = async () => {
      letGo = await holdForm((page.params.isRecover && page.params.keptForm) || form.submitKey);
      if (!letGo) return Toast.info(t('未完成的单据已在其他窗口打开'));
      await bringBack(form, page);
    };
    open()
      .catch(note)
      .finally(() => {
        if (!isOpen) return letGo?.();
        ends.push(keepForm(form, page), holdKeys(form, letGo));
        setReady(true);
      });
    return () => {
      isOpen = false;
      end();
    };
  }, [form, page]);

  return ready;
}
