/** The file that the server wrote into the page. */
const { file = '', name = '' } = document.body.dataset;

export const fileName = name;

export const root = document.body;

export const tell = (text: string): void => {
  const line = document.createElement('p');
  line.className = 'note';
  line.textContent = text;
  root.replaceChildren(line);
};

/** Shows what is made of the file's bytes, or that there is nothing to see. */
export async function show(draw: (content: ArrayBuffer) => Promise<void> | void): Promise<void> {
  try {
    const answer = await fetch(file);
    if (!answer.ok) throw new Error(`status ${answer.status}`);
    await draw(await answer.arrayBuffer());
    root.dataset.state = 'shown';
  } catch (error) {
    console.error('The file cannot be shown', error);
    tell('文件无法显示');
    root.dataset.state = 'failed';
  }
}
