import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import { readTextFiles } from './readTextFiles';
import { textProblems } from './textProblems';

test('the texts of the app are complete', () => {
  const folder = fileURLToPath(new URL('../..', import.meta.url));
  const sources = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => /(?<!\.test|\.preview)\.tsx?$/.test(path))
    .map((path) => readFileSync(`${folder}/${path}`, 'utf8'));
  expect(textProblems(readTextFiles(folder), sources)).toEqual([]);
});

test('each fault is named', () => {
  const files = [
    {
      path: 'a/texts/zh.json',
      language: 'zh',
      texts: { a_one: '一', a_two: '{n}个', a_three: '{', a_five: '{n}条' },
    },
    {
      path: 'a/texts/en.json',
      language: 'en',
      texts: {
        a_two: '{count}',
        a_three: 'x',
        a_five: '{n, plural, one {# row} other {{n} rows}}',
      },
    },
    { path: 'b/texts/en.json', language: 'en', texts: { a_two: '{n}' } },
  ];
  const sources = [
    `const say = useText(); say('a_two'); say(\n  'b_none', { n });`,
    `const tabs = [{ id: 'a_tab_key', title: 'a_four' }];`,
  ];
  expect(textProblems(files, sources, ['zh', 'en'])).toEqual([
    'a_two: en has it twice, also in b/texts/en.json',
    'a_one: missing in en',
    'a_three: zh has a brace that belongs to nothing',
    'a_three: en has other variables than zh',
    "a_five: en has # for the number's name",
    'b_none: used in the code, but in no text file',
    'a_four: used in the code, but in no text file',
  ]);
});

test('each fault of a translation is named', () => {
  const original = (language: string, texts: Record<string, string>) => ({
    path: `a/texts/${language}.json`,
    language,
    texts,
  });
  const files = [
    original('zh', { a_days: '{n}天', a_done: '完成', a_gone: '已删除', a_lost: '请稍后再试' }),
    original('en', {
      a_days: '{n, plural, one {{n} day} other {{n} days}}',
      a_done: 'Done',
      a_gone: 'It was deleted',
      a_lost: 'Please try again',
    }),
    original('ru', {
      a_days: '{n, plural, one {{n} день} other {{n} дня}}',
      a_old: 'Старое',
      a_done: 'Done',
      a_gone: '已删除',
      a_lost: 'Please try again',
    }),
    original('vi', { a_days: '{n} ngày', a_done: ' ', a_gone: 'Đã xóa' }),
  ];
  expect(textProblems(files, [], ['zh', 'en', 'ru', 'vi'])).toEqual([
    "a/texts/ru.json: the keys aren't in their order",
    'a_days: ru lacks the plural many,few',
    'a_done: vi is empty',
    'a_gone: ru is still Chinese',
    'a_lost: missing in vi',
    'a_lost: ru is still English',
    'a_old: left over in ru',
  ]);
});
