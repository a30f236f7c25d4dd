import { expect, test } from 'vitest';
import { startApp } from '@/session/testing/startApp';
import { startTestExchange } from '../../../sandbox/testing';

test('discards a photo if another user has signed in since', async () => {
  const exchange = await startTestExchange();
  const app = await startApp(exchange);
  const { photoUnlessUserChanged } = await import('.');
  await app.signIn('10000001');
  const photo = new File([], 'card.jpg');
  expect(await photoUnlessUserChanged(async () => photo)).toBe(photo);
  const photoAfterSwitch = photoUnlessUserChanged(async () => {
    await app.signIn('10000002');
    return photo;
  });
  expect(await photoAfterSwitch).toBeNull();

  const { appVisibility } = await import('@/ui-kit/Toast/showToast');
  appVisibility.setState({ isVisible: false });
  const photoDuringLock = photoUnlessUserChanged(async () => photo);
  await app.signIn('10000001');
  appVisibility.setState({ isVisible: true });
  expect(await photoDuringLock).toBeNull();
  await exchange.close();
});
