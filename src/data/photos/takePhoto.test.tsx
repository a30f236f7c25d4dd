import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { installFakeShell } from '@/platform/testing/fakeShell';
import { OverlayHost } from '@/ui-kit/overlays/OverlayHost';
import '@/ui-kit/styles.css';
import { choosePhoto } from '.';

test("offers the phone's settings, but only if access to the camera was permanently denied", async () => {
  let isRefused = false;
  const shell = installFakeShell({
    ShellChannels: { invoke: () => ({ value: isRefused }) },
    NativeSettings: { open: () => ({ status: true }) },
  });
  // The camera is always closed without taking a photo.
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLElement) {
    setTimeout(() => this.dispatchEvent(new Event('cancel')));
  });
  await render(<OverlayHost />);
  const takePhoto = async () => {
    const photo = choosePhoto('Passport');
    await page.getByRole('button', { name: '拍照' }).click();
    return photo;
  };
  expect(await takePhoto()).toBeNull();

  isRefused = true;
  const photo = takePhoto();
  await page.getByRole('button', { name: '去设置' }).click();
  expect(await photo).toBeNull();
  expect(shell.calls.at(-1)?.[0]).toBe('NativeSettings.open');
});
