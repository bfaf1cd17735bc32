/** Functions that the client adds to those for every page of its server. */
interface Bridge {
  params: { isDisabled?: boolean };
  loginAction: (username: string, password: string) => void;
  fogotAction: (username: string) => void;
  privateShowAction: () => void;
  privateUpdateAction: (isDisabled: boolean) => void;
  lastUserInfo: (callbackName: string) => void;
}

const win = window as unknown as {
  TellanBridge?: Bridge;
  onLastUser?: (user: { username: string; password: string }) => void;
};

const find = <Type extends HTMLElement>(id: string) => document.getElementById(id) as Type;
const username = find<HTMLInputElement>('username');
const password = find<HTMLInputElement>('password');
const agreed = find<HTMLInputElement>('agreed');

const begin = () => {
  const client = win.TellanBridge;
  if (!client) return;
  agreed.checked = client.params.isDisabled === false;
  agreed.onchange = () => client.privateUpdateAction(!agreed.checked);
  find('policy').onclick = () => client.privateShowAction();
  find('forgotten').onclick = () => client.fogotAction(username.value.trim());
  find('login').onsubmit = (event) => {
    event.preventDefault();
    client.loginAction(username.value.trim(), password.value);
  };
  win.onLastUser = (user) => {
    // Do not replace what the user is typing.
    if (username.value || password.value) return;
    username.value = user.username;
    password.value = user.password;
  };
  client.lastUserInfo('onLastUser');
  find<HTMLButtonElement>('submit').disabled = false;
};

// The client may have been ready before this script.
if (win.TellanBridge) begin();
else addEventListener('bridgeReady', begin, { once: true });
