/** The file's address and name, which the server has written into the page. */
const { file = '', name = '' } = document.body.dataset;

export const fileName = name;

export const root = document.body;

const showMessage = (text: string): void => {
  const line = document.createElement('p');
  line.className = 'note';
  line.textContent = text;
  root.replaceChildren(line);
};

/** Office files are ZIP archives. An encrypted one has the container of the older formats instead. */
const isLocked = (error: unknown, content?: ArrayBuffer): boolean => {
  if ((error as Error).name === 'PasswordException' || /password/i.test(String(error))) return true;
  const start = new DataView(content ?? new ArrayBuffer(4)).getUint32(0);
  return /\.(docx|xlsx|pptx)$/i.test(fileName) && start === 0xd0cf11e0;
};

/** Renders the file's content, or shows that it is not possible. */
export async function show(draw: (content: ArrayBuffer) => Promise<void> | void): Promise<void> {
  let content: ArrayBuffer | undefined;
  try {
    const answer = await fetch(file);
    if (!answer.ok) throw new Error(`status ${answer.status}`);
    content = await answer.arrayBuffer();
    // Pass a copy, because some libraries take ownership of the buffer.
    await draw(content.slice(0));
    root.dataset.state = 'shown';
  } catch (error) {
    console.error('The file cannot be shown', error);
    showMessage(isLocked(error, content) ? '文件已加密，请下载后查看' : '文件无法显示，请下载后查看');
    root.dataset.state = 'failed';
  }
}
