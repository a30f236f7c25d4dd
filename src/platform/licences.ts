import { lenientList, optional, record, text } from '@/lib/read';

const readLicences = lenientList(
  record({
    name: text,
    identifier: optional(text, ''),
    text: optional(text, ''),
  }),
);

export type Licence = ReturnType<typeof readLicences>[number];

/** Licences of the app, and of the page with the pro chart. The build creates these files. */
const FILES = ['/licences.json', '/chart.licences.json'];

const readFile = async (file: string) => readLicences(await (await fetch(file)).json());

/** Returns the notices that the licences of the app's libraries and fonts require. */
export async function readLicenceNotices(): Promise<readonly Licence[]> {
  const [lists, manrope, khmer] = await Promise.all([
    Promise.all(FILES.map(readFile)),
    import('@fontsource-variable/manrope/LICENSE?raw'),
    import('@fontsource-variable/noto-sans-khmer/LICENSE?raw'),
  ]);
  const byName = new Map(lists.flat().map((licence) => [licence.name, licence]));
  return [
    ...byName.values(),
    { name: 'Manrope', identifier: 'OFL-1.1', text: manrope.default },
    { name: 'Noto Sans Khmer', identifier: 'OFL-1.1', text: khmer.default },
  ];
}
