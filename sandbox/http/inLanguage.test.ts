import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { inLanguage } from './inLanguage';

const inPersian = (en: string) => inLanguage({ headers: { language: 'fa-IR' } }, { en, zh: '' });

test('translates refusals that contain numbers', () => {
  expect(inPersian('At least 10.5 USDT and at most 2,000 USDT have to arrive')).toBe(
    'مقدار دریافتی باید دست‌کم \u206610.5 USDT\u2069 و حداکثر \u20662,000 USDT\u2069 باشد',
  );
});

test("formats numbers for the user's language, and leaves dates unchanged", () => {
  const inSpanish = (en: string) => inLanguage({ headers: { language: 'es' } }, { en, zh: '' });
  expect(inSpanish('One payment is limited to 60,000.5 USDT')).toBe(
    'El límite por envío es de 60.000,5 USDT',
  );
  const changed = 'Your authenticator has changed. For your safety nothing can be withdrawn until';
  expect(inSpanish(`${changed} 2027-01-02 03:04 (UTC)`)).toMatch(/ 2027-01-02 03:04 \(UTC\)$/);
});

test('keeps the markup of a notice that has no translation', () => {
  const notice = '<h3>What changes</h3><p>Funding is settled at 00:00 and 08:00 (UTC).</p>';
  expect(inPersian(notice)).toBe(notice);
});

test('has a translation of every English text in the features', () => {
  const folder = new URL('../features/', import.meta.url);
  const texts = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    // Messages and notices are long, so they aren't translated.
    .filter((path) => /(?<!\.test)\.ts$/.test(path) && !/^(messages|notices)[\\/]/.test(path))
    .flatMap((path) => [
      ...readFileSync(new URL(path, folder), 'utf8').matchAll(
        /\ben: (['"])(.+?)\1,\s*zh: '.*?',?\s*(?:as: '(.+?)')?/g,
      ),
    ])
    .map(([, , en = '', as = '']) => ({ en: en.replaceAll('\\n', '\n'), zh: '', as }))
    // Texts without lowercase letters are names, which aren't translated.
    .filter(({ en }) => /[a-z]/.test(en));
  expect(texts.length).toBeGreaterThan(100);
  const inRussian = (text: (typeof texts)[number]) =>
    inLanguage({ headers: { language: 'ru' } }, text);
  expect(texts.filter((text) => inRussian(text) === text.en)).toEqual([]);
});
