import { ApiError } from './request';

/**
 * Loads a text file from an address that needs no token. Not by `fetch`: when the connection breaks, a
 * phone's `fetch` gives half a text for a whole one.
 */
export function loadText(url: string): Promise<string> {
  return new Promise((resolve, reject) => {
    const exchange = new XMLHttpRequest();
    const fail = (status: number) => reject(new ApiError("Couldn't load it.", status));
    exchange.onload = () => {
      const { status, responseText } = exchange;
      if (status < 200 || status >= 300) return fail(status);
      // Some programs begin a text with a sign for its encoding, which only browsers take away.
      resolve(responseText.replace(/^\uFEFF/, ''));
    };
    exchange.onerror = () => fail(0);
    exchange.open('GET', url);
    exchange.send();
  });
}
