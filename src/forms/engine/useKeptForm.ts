import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { onAppState } from '#/platform/shell';
import { clearData, formKey, loadData, lockForm, saveData } from '#/platform/storage/interruptedForm';
import { Toast } from '#/widgets/overlay/Toast';
import type { Form } from './Form';

/** Minimum time between two writes while the user types. */
const PAUSE = 500;

/** The page's parameters for restoring a form. */
interface KeptParams {
  isRecover?: boolean;
  /** The key of the form to restore. */
  keptForm?: string;
}

interface FormPage {
  name: string;
  params?: KeptParams;
  /** The record to which the form belongs. */
  about?: unknown;
}

interface OpenedPage extends FormPage {
  params: KeptParams;
  /** The form belongs to one user in one project. */
  owner: string;
}

const note = (error: unknown) => logError('the unfinished form', error);

/** Stores the form whenever it changes and removes it when no changes are left. Returns a function that ends this. */
const storeChanges = (form: Form, { name, params, about, owner }: OpenedPage): (() => void) => {
  const { isRecover: _isRecover, ...opened } = params;
  /** The key under which the form is stored. After a successful submit the form gets a new one. */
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
    const formData = form.toRecord();
    saveData({ pageData: { name }, navigationData, formData, about, submitKey }, owner, atOnce).catch(note);
  };
  const ends = [
    form.subscribe(() => {
      const wait = lastTime + PAUSE - Date.now();
      if (wait <= 0 || !form.isChanged()) keep();
      else timer ??= setTimeout(keep, wait);
    }),
    // The system may end the client in the background without further notice.
    onAppState((state) => state !== 'active' && keep(true)),
  ];
  return () => {
    for (const end of ends) end();
    keep();
    // The form may still be waiting for uploads. Without its page it must not be sent any more.
    form.markFinished();
  };
};

type LetGo = (() => void) | undefined;

/**
 * Locks the form under its current key, so that no other window opens it. When the key changes, the former one is
 * released and the queue may send its record. Returns a function that ends this.
 */
const lockKeys = (form: Form, first: LetGo): (() => void) => {
  let key = form.submitKey;
  let held: Promise<LetGo> = Promise.resolve(first);
  const release = () => void held.then((letGo) => letGo?.()).catch(note);
  const end = form.subscribe(() => {
    if (key === form.submitKey) return;
    release();
    key = form.submitKey;
    held = lockForm(key);
  });
  return () => {
    end();
    release();
  };
};

/** Restores the stored form. */
const restoreForm = async (form: Form, { name, params, owner }: OpenedPage): Promise<void> => {
  const { isRecover, keptForm } = params;
  if (!isRecover || !keptForm) return;
  const kept = await loadData(keptForm, owner);
  if (kept?.pageData.name !== name) return;
  form.submitKey = keptForm;
  form.restore(kept.formData);
};

/**
 * Stores a changed form on the device until it is submitted or discarded, so that it survives a restart, including its
 * photos. Returns whether the form can be shown: a stored one has to be loaded first.
 */
export function useKeptForm(form: Form, { name, params = {}, about }: FormPage): boolean {
  // Remember the owner now: the page may close because the user has logged out.
  const [page] = useState(() => ({ name, params, about, owner: formKey.current() }));
  const [ready, setReady] = useState(false);

  useEffect(() => {
    let isOpen = true;
    const ends: (() => void)[] = [];
    const end = () => {
      for (const one of ends.splice(0)) one();
    };
    let letGo: LetGo;
    const open = async () => {
      letGo = await lockForm((page.params.isRecover && page.params.keptForm) || form.submitKey);
      if (!letGo) return Toast.info(t('未完成的单据已在其他窗口打开'));
      await restoreForm(form, page);
    };
    open()
      .catch(note)
      .finally(() => {
        if (!isOpen) return letGo?.();
        ends.push(storeChanges(form, page), lockKeys(form, letGo));
        setReady(true);
      });
    return () => {
      isOpen = false;
      end();
    };
  }, [form, page]);

  return ready;
}
