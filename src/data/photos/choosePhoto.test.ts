import { expect, test } from 'vitest';
import { startApp } from '@/session/testing/startApp';
import { startTestExchange } from '../../../sandbox/testing';

test('a photo that was chosen by one user doesn’t reach the next one', async () => {
  const exchange = await startTestExchange();
  const app = await startApp(exchange);
  const { photoOfSameUser } = await import('.');
  await app.signIn('10000001');
  const photo = new File([], 'card.jpg');
  expect(await photoOfSameUser(async () => photo)).toBe(photo);
  const chosenLate = photoOfSameUser(async () => {
    await app.signIn('10000002');
    return photo;
  });
  expect(await chosenLate).toBeNull();

  const { sight } = await import('@/ui-kit/Toast/showToast');
  sight.setState({ isFree: false });
  const behindLock = photoOfSameUser(async () => photo);
  await app.signIn('10000001');
  sight.setState({ isFree: true });
  expect(await behindLock).toBeNull();
  await exchange.close();
});
