/** Case and accents don't count: nobody types them to find something. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

/** Tells which texts contain the query. */
export function textMatcher(query: string): (text: string) => boolean {
  const wanted = plain(query);
  return (text) => !wanted || plain(text).includes(wanted);
}
