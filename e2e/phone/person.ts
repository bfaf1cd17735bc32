import type * as TestingLibrary from '@testing-library/react-native/pure';
import { type ComponentType, createElement } from 'react';
import { demoPassword } from '../../server/data/accounts';
import type { Phone } from './device';

export const { phone } = globalThis as unknown as { phone: Phone };

type Name = string | RegExp;

/** React and all libraries that use it belong to one run of the client. */
let library: typeof TestingLibrary;

/** The errors and warnings of the client and the phone, except those that only the test renderer causes. */
const complaints: string[] = [];
const onlyHere = /not wrapped in act|InteractionManager|devtools client|react-test-renderer|Non-serializable values/;
for (const kind of ['error', 'warn'] as const) {
  console[kind] = (...parts: unknown[]) => {
    const text = parts.map((part) => (part instanceof Error ? part.stack : String(part))).join(' ');
    if (!onlyHere.test(text)) complaints.push(text.slice(0, 800));
  };
}
console.log = () => undefined;

const textsOf = (node: unknown): string[] => {
  if (typeof node === 'string') return [node];
  if (Array.isArray(node)) return node.flatMap(textsOf);
  return node && typeof node === 'object' ? textsOf((node as { children?: unknown }).children) : [];
};

/** A failed path can leave the client on any page, so the next path restarts it. */
let isLost = false;

/** Runs a path. If a step fails, the error also contains the text on the screen and the complaints. */
export const seen = async (walk: () => Promise<unknown>): Promise<void> => {
  complaints.length = 0;
  try {
    if (isLost) {
      person.close();
      await person.reopen();
    }
    isLost = false;
    await walk();
    expect(complaints).toEqual([]);
  } catch (error) {
    isLost = true;
    const { message, stack = '' } = error as Error;
    const screen = textsOf(library.screen.toJSON()).join(' | ').slice(-2000);
    const said = `${message.split(/\n.*<\w/)[0]}\n\nOn the screen: ${screen}\n\n${complaints.join('\n')}`;
    const places = stack.split('\n').filter((line) => /^ {4}at .*e2e\/phone/.test(line));
    throw Object.assign(new Error(said), { stack: [said, ...places].join('\n') });
  }
};

/** Short pauses of the client are ten times shorter here. Longer ones, such as the timeouts of requests, are not. */
const { setTimeout: wait, setInterval: repeat } = globalThis;
/** The timers that end with the client. */
const waiting = new Set<ReturnType<typeof wait>>();
const until = (timer: ReturnType<typeof wait>) => {
  waiting.add(timer);
  return timer;
};
Object.assign(globalThis, {
  setTimeout: (run: () => void, time = 0, ...given: []) => until(wait(run, time < 3000 ? time / 10 : time, ...given)),
  setInterval: (...given: Parameters<typeof repeat>) => until(repeat(...given)),
});

/** People leave some time between two touches, in which the client finishes its background work. */
const pause = () => library.act(() => new Promise<void>((done) => void wait(done, 100)));

let touches = 0;
/** The timestamps of touches are as far apart as those of people. */
const touch = () => {
  touches += 1;
  return {
    nativeEvent: { pageX: 10, pageY: 10, locationX: 1, locationY: 1, timestamp: performance.now() + 1000 * touches },
    preventDefault: () => undefined,
    stopPropagation: () => undefined,
    persist: () => undefined,
  };
};

/** While the client shows a spinner, nothing can be pressed. */
const isHeld = () =>
  library.screen
    .queryAllByRole('status')
    .some((notices) => notices.findAll(({ type }) => String(type) === 'ActivityIndicator').length > 0);

const pressOn = async (find: () => Promise<TestingLibrary.RenderResult['root'][]>) => {
  await pause();
  await find();
  await library.waitFor(() => expect(isHeld()).toBe(false));
  // The pages below have elements with the same names. Those of the newest page come last.
  library.fireEvent.press((await find()).at(-1)!, touch());
};

const findField = async (name: string) => {
  const { queryAllByPlaceholderText, queryAllByLabelText } = library.screen;
  const find = () => [...queryAllByPlaceholderText(name), ...queryAllByLabelText(name)];
  await library.waitFor(() => expect(find()).not.toEqual([]));
  return find().at(-1)!;
};

/** Opens the client by the name that the native projects use for it. */
const open = async () => {
  await phone.ready;
  phone.isOpen = true;
  library = require('@testing-library/react-native/pure');
  library.configure({ asyncUtilTimeout: 20_000 });
  const { AppRegistry } = require('react-native');
  const roots: Record<string, () => ComponentType> = {};
  AppRegistry.registerComponent = (name: string, root: () => ComponentType) => {
    roots[name] = root;
    return name;
  };
  require('#/app/index');
  library.render(createElement(roots.main!()));
  const area = library.screen.UNSAFE_root.find((node) => String(node.type) === 'RNCSafeAreaProvider');
  const insets = { top: 48, bottom: 24, left: 0, right: 0 };
  const frame = { x: 0, y: 0, width: 390, height: 844 };
  library.act(() => area.props.onInsetsChange({ nativeEvent: { insets, frame } }));
};

/** The actions of a user. Each step waits for the elements that it needs. */
export const person = {
  open,

  /** The system ends the client. */
  close() {
    library.screen.unmount();
    phone.hangUp();
    for (const timer of waiting) clearTimeout(timer);
    waiting.clear();
  },

  /** Opens the client again after `close`. Its memory is cleared, but not the phone's disk. */
  async reopen() {
    jest.resetModules();
    phone.boot();
    await open();
  },

  async logIn(account: string, project = '滨江花园一期') {
    await person.type('请输入账户名', account);
    await person.type('请输入密码', demoPassword);
    const consent = library.screen.getByRole('checkbox', { name: '我已仔细阅读并同意' });
    if (!consent.props.accessibilityState?.checked) await pressOn(async () => [consent]);
    await person.press('登 录');
    const { queryAllByRole } = library.screen;
    const choice = new RegExp(`^(?!编辑).*${project}`);
    const isListed = () => queryAllByRole('button', { name: choice }).length > 0;
    const isOpen = () => queryAllByRole('heading', { name: project }).length > 0;
    await library.waitFor(() => expect(isListed() || isOpen()).toBe(true));
    // If a user has only one project, it opens by itself.
    await pause();
    if (isListed()) await person.press(choice);
    await person.sees(project);
  },

  async logOut() {
    await pressOn(() => library.screen.findAllByRole('tab', { name: '我的' }));
    await person.press('退出登录');
    await person.press('退出');
    await library.screen.findByPlaceholderText('请输入账户名');
  },

  /** Presses a button or a row by its name. */
  press: (name: Name) => pressOn(() => library.screen.findAllByRole('button', { name, disabled: false })),
  /** Presses an entry of a menu or a choice. */
  choose: (name: Name) =>
    pressOn(async () => {
      const found = () =>
        ['menuitem', 'radio', 'checkbox'].flatMap((role) =>
          library.screen.queryAllByRole(role as 'menuitem', { name }),
        );
      await library.waitFor(() => expect(found()).not.toEqual([]));
      return found();
    }),
  /** Presses a text that is not a button. */
  tap: (text: Name) => pressOn(() => library.screen.findAllByText(text)),
  /** Fills the field with this label or hint. */
  async type(field: string, text: string) {
    library.fireEvent.changeText(await findField(field), text);
  },
  /** Puts the cursor into a field. */
  async enter(field: string) {
    library.fireEvent(await findField(field), 'focus');
  },
  /** Waits for a button. */
  offers: (name: Name) => library.screen.findAllByRole('button', { name }),
  /** Waits until a field holds this text. */
  finds: (text: string) => library.screen.findAllByDisplayValue(text),
  /** Waits for the title of a page. */
  sees: (heading: Name) => library.screen.findAllByRole('heading', { name: heading }),
  reads: (text: Name) => library.screen.findAllByText(text),

  async choosePerson(field: string, firm: string, name: string) {
    const { findAllByRole, queryAllByRole, queryByRole } = library.screen;
    const named = { name: new RegExp(name) };
    const several = () => queryAllByRole('checkbox', named);
    const found = () => [...queryAllByRole('radio', named), ...several()];
    await person.press(new RegExp(`^${field}`));
    // The required firm is already open, and the usual person for the place is already selected.
    await findAllByRole('button', { name: firm });
    if (!found().length) await person.press(firm);
    await library.waitFor(() => expect(found()).not.toEqual([]));
    // A single person is chosen with one press.
    const isSingle = !several().length;
    if (!queryAllByRole('checkbox', { ...named, checked: true }).length) await person.choose(named.name);
    if (!isSingle) await person.press('确定');
    await library.waitFor(() => expect(queryByRole('heading', { name: '选择人员' })).toBeNull());
  },

  /** Adds the newest photo of the phone's album to a photo field. */
  async addPhoto() {
    phone.choosePhoto();
    await person.press('添加照片');
    await person.choose('相册');
    await person.choose(/^照片/);
    await person.press(/^确定/);
  },

  /** The same, and then views the photo. */
  async pickPhoto() {
    await person.addPhoto();
    await person.press('查看照片');
    await person.goBack();
  },

  /** Takes a photo with the client's camera in a photo field. */
  async takePhoto() {
    await person.press('添加照片');
    await person.choose('拍照');
    await person.press('拍照');
    await person.press('完成');
  },

  goBack: () => person.press('返回'),

  /** Removes the expected complaints of this path, for example about a missing network. */
  expects(complaint: RegExp) {
    complaints.splice(0, complaints.length, ...complaints.filter((text) => !complaint.test(text)));
  },
};
