import { integer, lenientList, orElse, ReadError, type Reader, record, text } from '@/lib/read';

/** Labels of letters, digits and inner hyphens, the last one of two letters or more: no scheme, port or path. */
const HOST_NAME = /^(?:[a-zA-Z0-9](?:[a-zA-Z0-9-]*[a-zA-Z0-9])?\.)+[a-zA-Z]{2,}$/;

const hostName: Reader<string> = (value) => {
  const name = text(value);
  if (HOST_NAME.test(name)) return name;
  throw new ReadError('a host name', value);
};

const checkTime: Reader<number> = (value) => {
  const seconds = integer(value);
  if (seconds >= 15 && seconds <= 300) return seconds;
  throw new ReadError('15 to 300 seconds', value);
};

const answer = record({
  check_time: orElse<number | null>(checkTime, null),
  BASE_URL: orElse(lenientList(record({ url: hostName })), []),
});

interface DomainList {
  /** Seconds between two checks; null leaves them as they are. */
  readonly checkTime: number | null;
  readonly domains: readonly string[];
}

/** The list is not signed and leads requests elsewhere, so whatever isn't a plain host name is left out. */
export function readDomainList(body: unknown): DomainList {
  const { check_time, BASE_URL } = answer(body);
  return { checkTime: check_time, domains: BASE_URL.map(({ url }) => url) };
}
