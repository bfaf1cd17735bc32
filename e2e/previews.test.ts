import type { Page } from '@playwright/test';
import { strToU8, zipSync } from 'fflate';
import { button, heading, notice } from './billSteps';
import { expect, logIn, storeFile, test } from './fixtures';
import { recordVideo } from './recordVideo';

const entry = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const shown = (page: Page) => page.frameLocator('iframe').last();

const openModel = async (page: Page) => {
  await button(page, '模型浏览').click();
  await entry(page, '结构').click();
  await entry(page, '1号楼.rvt').click();
  await expect(heading(page, '1号楼.rvt')).toBeVisible();
};

const upload = async (page: Page, name: string, buffer: Buffer) => {
  await button(page, '新建').click();
  const picker = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: '全部文件' }).click();
  await (await picker).setFiles([{ name, mimeType: '', buffer }]);
  await entry(page, name).click();
  await expect(heading(page, name)).toBeVisible();
};

test('a model opens from the documents, and a drawing that was derived from it leads back to it', async ({
  as,
  server,
}) => {
  const page = await as('zhanggong');
  // An expired token is replaced before the user notices.
  await server.fail('/viewing/:token/manifest.json', { status: 401 });
  await openModel(page);
  await expect(shown(page).getByRole('button', { name: '模型树' })).toBeVisible();
  // The device is held sideways, but its screen stays in portrait format.
  await page.evaluate(() => {
    const accelerationIncludingGravity = { x: 9.8, y: 0, z: 0 };
    window.dispatchEvent(new DeviceMotionEvent('devicemotion', { accelerationIncludingGravity }));
  });
  await expect(notice(page, '为优化操作体验，本页面支持横屏浏览')).toBeVisible();
  await shown(page).getByRole('button', { name: '模型树' }).click();
  await page.getByRole('tab', { name: '图纸' }).click();
  await page.getByRole('button', { name: '一层平面图' }).click();
  await expect(heading(page, '一层平面图')).toBeVisible();
  await expect(shown(page).getByLabel(/方向键移动/)).toBeVisible();
  await button(page, '返回').last().click();
  await expect(heading(page, '1号楼.rvt')).toBeVisible();
  await expect(shown(page).getByRole('button', { name: '模型树' })).toBeVisible();
});

test('a viewer without a file shows the reason, and a press tries again', async ({ as, server }) => {
  const page = await as('zhanggong');
  const token = '/kelvo/doc/viewing/containers/602/files/viewToken';
  await server.fail(token, { status: 200, body: {} });
  await button(page, '施工图纸').first().click();
  await entry(page, 'V2.0').click();
  await entry(page, '一层平面图.dwg').click();

  const reasons = ['加载模型失败', '本地服务无法转换此格式', '您没有浏览权限，请联系管理员进行授权'];
  await server.fail(token, { status: 409, body: { message: reasons[1] } });
  await server.fail(token, { status: 403 });
  for (const reason of reasons) await page.getByRole('button', { name: new RegExp(reason) }).click();
  await expect(shown(page).getByLabel(/方向键移动/)).toBeVisible();
});

test('a video plays, and can be saved only on phones', async ({ as, page: edition, server }) => {
  test.slow();
  const page = await as('zhanggong');
  await button(page, '文档中心').click();
  await upload(page, '吊装过程.mp4', await recordVideo(page));
  await expect
    .poll(() => page.locator('video').evaluate((player: HTMLVideoElement) => player.currentTime))
    .toBeGreaterThan(0);
  await expect(notice(page, '本页面随系统自动旋转/横竖屏')).toBeVisible();

  await server.fail('/files/:id', { status: 500 });
  await button(page, '下 载').click();
  await expect(page.getByRole('dialog')).toContainText('确定下载并保存视频吗？');
  await button(page, '下载并保存').click();
  await expect(notice(page, '下载失败！')).toBeVisible();
  await button(page, '下 载').click();
  const saved = page.waitForEvent('download');
  await button(page, '下载并保存').click();
  expect((await saved).suggestedFilename()).toMatch(/\.mp4$/);
  await expect(notice(page, '保存成功！')).toBeVisible();

  await edition.goto(server.webUrl);
  await logIn(edition, 'zhanggong');
  // The button of a project may also contain the number of its open tasks.
  await edition.getByRole('button', { name: '滨江花园一期' }).click();
  await button(edition, '文档中心').click();
  await entry(edition, '吊装过程.mp4').click();
  await button(edition, '下 载').click();
  await expect(notice(edition, '暂不支持下载')).toBeVisible();
});

test('a table from an older program is shown in its own encoding', async ({ as }) => {
  const page = await as('zhanggong');
  await button(page, '文档中心').click();
  // "楼层,标高" and "一层,0012" in GBK.
  await upload(page, '标高.csv', Buffer.from('c2a5b2e32cb1eab8df0ad2bbb2e32c303031320a', 'hex'));
  await expect(shown(page).getByRole('cell', { name: '标高' })).toBeVisible();
  await expect(shown(page).getByRole('cell', { name: '0012' })).toBeVisible();
});

test('a downloaded document opens offline', async ({ as }) => {
  const page = await as('ligong');
  await button(page, '文档中心').click();
  await button(page, '更多 施工组织设计.pdf').click();
  await page.getByRole('menuitem', { name: '下载' }).click();
  await expect(page.getByText(/下载完成|已添加到下载队列/).first()).toBeVisible();
  await button(page, '更多').first().click();
  await page.getByRole('menuitem', { name: /传输列表/ }).click();
  await expect(heading(page, '已完成  (1)')).toBeVisible();
  // Browsers load the code of a page when it is first opened.
  const openPaper = () => entry(page, '施工组织设计.pdf').last().click();
  await openPaper();
  await expect(page.locator('iframe')).toBeVisible();
  await button(page, '返回').last().click();
  await page.context().setOffline(true);
  await openPaper();
  const opened = page.waitForEvent('download');
  await button(page, '打开文件').click();
  await opened;

  await button(page, '返回').last().click();
  await button(page, '返回').last().click();
  await entry(page, '现场说明.txt').last().click();
  await button(page, '下载').click();
  await expect(page.getByText('等待网络')).toBeVisible();
});

test('a drawing that was downloaded as a single file opens offline in another app', async ({ as }) => {
  const page = await as('ligong');
  const name = '一层平面图.dwg';
  await button(page, '施工图纸').first().click();
  await page.getByText('V2.0').click();
  await button(page, `更多 ${name}`).click();
  await page.getByRole('menuitem', { name: '下载' }).click();
  await expect(page.getByText(`下载完成 ${name}`)).toBeVisible();
  // The file stays on the device when its transfer is removed from the list.
  await button(page, '更多').first().click();
  await page.getByRole('menuitem', { name: /传输列表/ }).click();
  await button(page, '全部清空').click();
  await button(page, '确认清空').click();
  await expect(heading(page, '已完成  (1)')).toBeHidden();
  await button(page, '返回').last().click();
  // Browsers load the code of a page when it is first opened.
  await button(page, name).click();
  await expect(page.locator('iframe')).toBeVisible();
  await button(page, '返回').last().click();
  await page.context().setOffline(true);
  await button(page, name).click();
  const opened = page.waitForEvent('download');
  await button(page, '打开文件').click();
  await opened;
});

test('a launch with a single address shows it under its name', async ({ page, server }) => {
  const address = encodeURIComponent(`${server.phoneUrl}/lib/bimlib/index.html`);
  await page.goto(`/?sso=preview&url=${address}&filename=${encodeURIComponent('样板说明')}`);
  await expect(heading(page, '样板说明')).toBeVisible();
  await expect(page.locator('iframe')).toHaveAttribute('src', /bimlib/);
  await page.goto(`/?sso=preview&url=${address}&noHeader=1`);
  await expect(page.locator('iframe')).toBeVisible();
  await expect(page.getByRole('heading')).toBeHidden();
  // Browsers do not show PDF files in such a frame.
  await page.goto(`/?sso=preview&url=${encodeURIComponent(`${server.phoneUrl}/files/1.pdf?k=1`)}`);
  await expect(page.locator('iframe')).toHaveAttribute('src', /pdfviewer.*1\.pdf/);
  await page.context().route('https://files.example/**', (route) => route.fulfill({ body: '' }));
  await page.goto(`/?sso=preview&url=${encodeURIComponent('https://files.example/2.pdf?k=1')}`);
  const opened = page.waitForEvent('popup');
  await button(page, '打开文件').click();
  expect((await opened).url()).toBe('https://files.example/2.pdf?k=1');
});

const openAttachment = (page: Page, file: object) =>
  page.evaluate((given) => {
    (globalThis as any).storage.pushNext(null, 'AttachmentFilePreviewPage', { file: given });
  }, file);

/** One slide with a chart. The viewer inserts the colour of the chart into the page unchanged. */
const presentation = (colour: string) => {
  const types = 'http://schemas.openxmlformats.org';
  const a = `xmlns:a="${types}/drawingml/2006/main"`;
  const r = `xmlns:r="${types}/officeDocument/2006/relationships"`;
  const p = `xmlns:p="${types}/presentationml/2006/main"`;
  const c = `xmlns:c="${types}/drawingml/2006/chart"`;
  const related = (type: string, target: string) =>
    `<Relationships xmlns="${types}/package/2006/relationships"><Relationship Id="r1" Type="http://x/${type}" Target="${target}"/></Relationships>`;
  const place = '<p:xfrm><a:off x="0" y="0"/><a:ext cx="5000000" cy="4000000"/></p:xfrm>';
  const graphic = `<a:graphic><a:graphicData uri="${types}/drawingml/2006/chart"><c:chart ${c} r:id="r1"/></a:graphicData></a:graphic>`;
  const bars = `<c:ser><c:spPr><a:solidFill><a:srgbClr val="${colour}"/></a:solidFill></c:spPr><c:cat><c:strRef><c:strCache><c:pt idx="0"><c:v>一月</c:v></c:pt></c:strCache></c:strRef></c:cat><c:val><c:numRef><c:numCache><c:pt idx="0"><c:v>5</c:v></c:pt></c:numCache></c:numRef></c:val></c:ser>`;
  const files = {
    'ppt/presentation.xml': `<p:presentation ${p} ${r}><p:sldIdLst><p:sldId id="256" r:id="r1"/></p:sldIdLst><p:sldSz cx="9144000" cy="6858000"/></p:presentation>`,
    'ppt/_rels/presentation.xml.rels': related('slide', 'slides/slide1.xml'),
    'ppt/slides/slide1.xml': `<p:sld ${p} ${a} ${r}><p:cSld><p:spTree><p:graphicFrame><p:nvGraphicFramePr><p:cNvPr id="4" name="c"/></p:nvGraphicFramePr>${place}${graphic}</p:graphicFrame></p:spTree></p:cSld></p:sld>`,
    'ppt/slides/_rels/slide1.xml.rels': related('chart', '../charts/chart1.xml'),
    'ppt/charts/chart1.xml': `<c:chartSpace ${c} ${a}><c:chart><c:plotArea><c:barChart><c:barDir val="col"/><c:grouping val="clustered"/>${bars}</c:barChart></c:plotArea></c:chart></c:chartSpace>`,
    '[Content_Types].xml': `<Types xmlns="${types}/package/2006/content-types"/>`,
  };
  return Buffer.from(zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))));
};

test('a document can neither run scripts nor embed external pages', async ({ as, server }) => {
  const page = await as('zhanggong');
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  const script = "document.body.textContent='登录已过期'";
  const login = 'https://login.example/';
  const html = `<img src=x alt=图 onerror="${script}"><iframe src="${login}"></iframe><meta http-equiv="refresh" content="0;url=${login}">`;
  const colour = `0"/></svg>${html}`.replaceAll('<', '&lt;').replaceAll('"', '&quot;');
  await openAttachment(page, await storeFile(server, '方案.pptx', presentation(colour)));
  await expect(shown(page).getByRole('img', { name: '图' })).toBeAttached();
  await page.waitForTimeout(500);
  await expect(shown(page).getByText('登录已过期')).toBeHidden();
  expect(asked.filter((address) => address.startsWith(login))).toEqual([]);
});

/** A document with a link. */
const letter = (address: string) => {
  const types = 'http://schemas.openxmlformats.org';
  const related = (type: string, target: string) =>
    `<Relationships xmlns="${types}/package/2006/relationships"><Relationship Id="r1" Type="${types}/officeDocument/2006/relationships/${type}" Target="${target}" TargetMode="${type === 'hyperlink' ? 'External' : 'Internal'}"/></Relationships>`;
  const w = `xmlns:w="${types}/wordprocessingml/2006/main" xmlns:r="${types}/officeDocument/2006/relationships"`;
  const files = {
    '[Content_Types].xml': `<Types xmlns="${types}/package/2006/content-types"/>`,
    '_rels/.rels': related('officeDocument', 'word/document.xml'),
    'word/document.xml': `<w:document ${w}><w:body><w:p><w:hyperlink r:id="r1"><w:r><w:t>查看附图</w:t></w:r></w:hyperlink></w:p></w:body></w:document>`,
    'word/_rels/document.xml.rels': related('hyperlink', address),
  };
  return Buffer.from(zipSync(Object.fromEntries(Object.entries(files).map(([name, text]) => [name, strToU8(text)]))));
};

test('the target of a link in a document is not shown under the name of the document', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openAttachment(page, await storeFile(server, '方案.docx', letter(`${server.webUrl}/h5/board.html`)));
  const opened = page.context().waitForEvent('page');
  await shown(page).getByText('查看附图').click();
  await expect((await opened).getByRole('heading', { name: '巡检看板' })).toBeVisible();
  await expect(shown(page).getByText('查看附图')).toBeVisible();
});

test('attachments open in the client, or in other apps if the client cannot show them', async ({ as, server }) => {
  const page = await as('zhanggong');
  await openAttachment(page, await storeFile(server, '交底.txt', 'first the formwork'));
  await expect(shown(page).getByText('first the formwork')).toBeVisible();

  await openAttachment(page, await storeFile(server, '节点.dwg', 'AC1032'));
  await expect(heading(page, '节点.dwg')).toBeVisible();
  const saved = page.waitForEvent('download');
  await button(page, '下载').click();
  expect((await saved).suggestedFilename()).toBe('节点.dwg');
  await expect(button(page, '打开文件')).toBeVisible();
});
