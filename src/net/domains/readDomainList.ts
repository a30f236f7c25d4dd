import { integer, lenientList, orElse, ReadError, type Reader, record, text } from '@/lib/read';

/** Host name without a scheme, port or path. The last part consists of two or more letters. */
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

const readResponse = record({
  check_time: orElse<number | null>(checkTime, null),
  BASE_URL: orElse(lenientList(record({ url: hostName })), []),
});

interface DomainList {
  /** Seconds between two checks. Null keeps the current interval. */
  readonly checkTime: number | null;
  readonly domains: readonly string[];
}

/**
 * The list isn't signed, and decides where requests are sent. Therefore, everything but plain host
 * names is ignored.
 */
export function readDomainList(body: unknown): DomainList {
  const { check_time, BASE_URL } = readResponse(body);
  return { checkTime: check_time, domains: BASE_URL.map(({ url }) => url) };
}
