import { lenientList, optional, record, text } from '@/lib/read';

const readLicences = lenientList(
  record({
    name: text,
    identifier: optional(text, ''),
    text: optional(text, ''),
  }),
);

export type Licence = ReturnType<typeof readLicences>[number];

/** What the makers of the libraries in this app ask for. A build writes it; the sources have none. */
export async function readLicenceNotices(): Promise<readonly Licence[]> {
  const [answer, manrope, khmer] = await Promise.all([
    fetch('/licences.json'),
    import('@fontsource-variable/manrope/LICENSE?raw'),
    import('@fontsource-variable/noto-sans-khmer/LICENSE?raw'),
  ]);
  return [
    ...readLicences(await answer.json()),
    { name: 'Manrope', identifier: 'OFL-1.1', text: manrope.default },
    { name: 'Noto Sans Khmer', identifier: 'OFL-1.1', text: khmer.default },
  ];
}
