import { SEEN_INTRODUCTIONS } from '../journeys/support/introductions';
import { signIn } from '../journeys/support/signIn';
import { tapAssistant } from '../journeys/support/tapAssistant';
import { beginScenario } from '../sandbox/scenarios';
import type { Bench } from './Bench';
import { lowerQuartile, measureLongestTask } from './mainThread';

const CHARACTERS = 20_000;
const ROUNDS = 6;
const ROUND_MS = 4_000;

/**
 * Measures a very long response of the assistant, on a phone four times slower than this machine.
 */
export const bench: Bench = async ({ open, exchange }) => {
  const page = await open('/login', { slowdown: 4, locale: 'zh-CN' });
  await page.evaluate((entries) => {
    for (const [key, value] of Object.entries(entries))
      localStorage.setItem(`tembix:${key}`, value);
  }, SEEN_INTRODUCTIONS);
  await page.reload();
  await signIn({ page, exchange: exchange() });
  await tapAssistant(page);
  // The assistant starts its first analysis automatically.
  const plan = page.getByRole('button', { name: /^一键开/ }).last();
  await plan.waitFor();

  beginScenario(exchange(), 'long answers', { characters: CHARACTERS });
  await page.getByRole('dialog').getByRole('textbox').fill('BTC?');
  await page.getByRole('button', { name: '发送' }).tap();
  await page.waitForTimeout(ROUND_MS);
  const writingTimes: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    writingTimes.push(await measureLongestTask(page, () => page.waitForTimeout(ROUND_MS)));
  }
  await page.locator('[role=log][aria-busy=false]').waitFor({ timeout: 0 });

  const reopeningTimes: number[] = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    await page.keyboard.press('Escape');
    await page.getByRole('button', { name: 'Tembix AI' }).waitFor();
    await page.waitForTimeout(ROUND_MS);
    const reopenChat = async () => {
      await tapAssistant(page);
      await page.waitForTimeout(ROUND_MS);
    };
    reopeningTimes.push(await measureLongestTask(page, reopenChat));
  }
  return {
    'longest task while the answer is written, ms': lowerQuartile(writingTimes).toFixed(1),
    'longest task when the chat is opened again, ms': lowerQuartile(reopeningTimes).toFixed(1),
  };
};
