import { afterAll, beforeEach, expect, test } from 'vitest';
import { beginScenario } from '../../scenarios';
import { startTestExchange } from '../../testing';
import { IdentityReview } from './identityOf';

let now = Date.UTC(2026, 4, 20, 8);
const server = await startTestExchange({ now: () => now });

beforeEach(() => server.reset());
afterAll(() => server.close());

const PNG = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 1, 2, 3]);

const request = (path: string, body: object = {}, uid?: string) =>
  server.requestData(`spot/api/${path}`, body, uid);

function upload(bytes = PNG, uid?: string): Promise<string> {
  const body = new FormData();
  body.append('file', new File([bytes], 'card.png', { type: 'image/png' }));
  return request('user/kyc/upload_img', body, uid);
}

const pathOf = (url: string) => new URL(url).pathname.slice(1);

const documents = async (uid?: string) => ({
  countryCode: 'DE',
  numberCode: '+49',
  certificateType: '2',
  certificateNumber: 'C01X00T47',
  userName: '',
  familyName: 'Erika',
  name: 'Mustermann',
  firstPhoto: pathOf(await upload(PNG, uid)),
  secondPhoto: pathOf(await upload(PNG, uid)),
  thirdPhoto: pathOf(await upload(PNG, uid)),
});

const reviewStatus = async () => (await request('sumsub/getAuthRecord'))[1].status;

test('refuses new documents during a review, and raises the withdrawal limit once they are accepted', async () => {
  beginScenario(server.exchange(), 'deposits need identity', {});
  expect(await request('sumsub/get_equity')).toMatchObject({ depositStatus: 1 });
  await request('user/v4/auth_realname', await documents());
  expect(await reviewStatus()).toBe(IdentityReview.underReview);
  await expect(request('user/v4/auth_realname', await documents())).rejects.toThrow('under review');
  beginScenario(server.exchange(), 'identity refused', {});
  expect(await reviewStatus()).toBe(IdentityReview.refused);
  await request('user/v4/auth_realname', await documents());
  beginScenario(server.exchange(), 'identity passed', {});
  const equity = { status: 1, withdrawAmount: '60000', depositStatus: 2 };
  expect(await request('sumsub/get_equity')).toMatchObject(equity);
});

test("shows photos only at signed URLs that expire, and accepts documents only with the user's own photos", async () => {
  await expect(upload(new Uint8Array([0x3c, 0x73, 0x76, 0x67]))).rejects.toThrow('PNG and JPEG');
  await expect(upload(new Uint8Array(5 * 1024 * 1024 + 1))).rejects.toThrow('PNG and JPEG');
  const url = await upload();
  const response = await fetch(url);
  expect(new Uint8Array(await response.arrayBuffer())).toEqual(PNG);
  expect((await fetch(`${server.url}/${pathOf(url)}`)).headers.get('content-type')).toContain(
    'json',
  );
  now += 6 * 60_000;
  expect((await fetch(url)).headers.get('content-type')).toContain('json');
  const foreignDocuments = await documents('10000002');
  await expect(request('user/v4/auth_realname', foreignDocuments)).rejects.toThrow('firstPhoto');
});
