import { expect, test } from './fixtures';

/** The visible controls that have no name, or that a thumb on their middle does not hit completely. */
const poorControls = () => {
  const thumb = 19;
  const controls = 'button, input, textarea, [role=button], [role=tab], [role=checkbox], [role=switch], [role=radio]';
  return [...document.querySelectorAll(controls)].flatMap((control) => {
    if (control.ariaDisabled === 'true') return [];
    const { x, y, width, height } = control.getBoundingClientRect();
    const isHit = (right: number, down: number) =>
      control.contains(document.elementFromPoint(x + width / 2 + right, y + height / 2 + down));
    if (!isHit(0, 0)) return [];
    const name = control.getAttribute('aria-label') || control.textContent?.trim();
    const isLarge = isHit(thumb, 0) && isHit(-thumb, 0) && isHit(0, thumb) && isHit(0, -thumb);
    return name && isLarge ? [] : [name || control.outerHTML];
  });
};

test('every control of the kit has a name and room for a thumb', async ({ page }) => {
  // The window is large enough to show all of them at once.
  await page.setViewportSize({ width: 768, height: 10_000 });
  await page.goto('/?page=WidgetGalleryPage');
  await expect(page.getByRole('heading', { name: '照片和视频' })).toBeVisible();
  await expect(page.getByText('单据 1')).toBeVisible();
  expect(await page.evaluate(poorControls)).toEqual([]);
});

test('the keyboard reaches controls, shows the focus, and presses them with Space', async ({ page }) => {
  await page.goto('/?page=WidgetGalleryPage');
  const off = page.getByRole('switch', { name: '关' });
  await off.focus();
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Tab');
  await expect(off).toBeFocused();
  await expect(off).toHaveCSS('outline-style', 'solid');
  await page.keyboard.press(' ');
  await expect(off).toBeChecked();
  const box = page.getByRole('checkbox', { name: '选择' });
  await box.press(' ');
  await expect(box).toBeChecked();
  await page.getByRole('tab', { name: '进度' }).press(' ');
  await expect(page.getByRole('tab', { name: '进度' })).toHaveAttribute('aria-selected', 'true');
});
