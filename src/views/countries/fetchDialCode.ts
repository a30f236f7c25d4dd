import { record, text } from '@/lib/read';
import { post } from '@/net/http';

const read = record({ default_country_code: text });

/** The dial code of where the user is, as the exchange sees it; empty when it can't tell. */
export async function fetchDialCode(): Promise<string> {
  const code = (await post('/spot/api/limit_ip_login', { read })).data?.default_country_code;
  if (!code) return '';
  return code.startsWith('+') ? code : `+${code}`;
}
