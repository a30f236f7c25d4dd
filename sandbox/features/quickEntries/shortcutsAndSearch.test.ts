/*
 * Sends HTTP requests to a running test exchange and checks the shortcut endpoints and the symbol
 * search. Both tests share one exchange, which starts before them and closes after them, so
 * changes made by one are still there for the other. Within a test the order of steps matters,
 * because later reads check what earlier writes left behind.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { beginScenario } from '../../scenarios';
import { startTestExchange, type TestExchange } from '../../testing';

let exchange: TestExchange;
beforeAll(async () => {
  exchange = await startTestExchange();
});
afterAll(() => exchange.close());

/**
 * A body turns the call into a POST, even an empty one: `{}` is truthy, which the reset below
 * depends on.
 */
async function request(path: string, body?: object, token?: string) {
  const response = await fetch(exchange.url + path, {
    method: body ? 'POST' : 'GET',
    headers: {
      'content-type': 'application/json',
      ...(token && { 'raduvaza-token': token }),
    },
    ...(body && { body: JSON.stringify(body) }),
  });
  return response.json();
}

const SHORTCUTS = '/operations/api/app_kingkong/user';

test("saves a user's shortcuts, or refuses all of them if one is invalid", async () => {
  const token = exchange.signIn();
  const shortcutIds = async () =>
    (await request(SHORTCUTS, undefined, token)).data.items.map(({ id }: { id: number }) => id);
  expect((await request(SHORTCUTS)).code).toBe('10002');
  expect(await shortcutIds()).toEqual([7, 8, 9, 10, 11, 12]);
  expect((await request(SHORTCUTS, { entryIds: [7, 7, 8] }, token)).data).toBe(true);
  expect((await request(SHORTCUTS, { entryIds: [1, 2, 3, 4, 5, 6, 7, 8] }, token)).code).toBe(
    '160103',
  );
  expect(await request(SHORTCUTS, { entryIds: [5, 99] }, token)).toMatchObject({
    code: '160004',
    msg: expect.stringMatching(/id=99$/),
  });
  // Neither refused list replaced the saved one, not even with its valid ID 5, and the 7 that was
  // sent twice is stored once.
  expect(await shortcutIds()).toEqual([7, 8]);
  await request(SHORTCUTS, { homeVisible: false }, token);
  expect((await request(SHORTCUTS, undefined, token)).data).toMatchObject({ homeVisible: false });
  await request(`${SHORTCUTS}/reset`, {}, token);
  expect(await shortcutIds()).toHaveLength(6);
});

test('finds symbols with their price, and reports which groups could not be searched', async () => {
  const search = () => request('/operations/api/app_search/v1/query?keyword=sol');
  const { data } = await search();
  expect(data.groups[0].items[0]).toMatchObject({ symbol: 'SOLUSDT', price: expect.any(String) });
  // Must come after the first search, which expects undisturbed results.
  beginScenario(exchange.exchange(), 'search trouble', {});
  expect((await search()).data.unavailableGroups).toEqual(['ACTIVITY', 'NOTICE']);
});
