/** Case and accents don't count: nobody types them to find something. */
const plain = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().trim();

export const containsText = (text: string, query: string) => plain(text).includes(plain(query));
