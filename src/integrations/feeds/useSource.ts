/*
 * Turns what an owner does with a service into calls to the server, with the questions asked
 * before and the toasts shown after. Most changes go through `act`; making a URL has its own path,
 * because that answer carries the whole address besides the source. The source isn't kept here:
 * each answer goes to `onChange`.
 */
import { useState } from 'react';
import { FEED_NAME, type FeedSource } from '#/core/records/feeds';
import { askAlert } from '#/platform/alert';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';
import { postingToast } from '../postInRooms';
import { useFeedsApi } from './api';

export type SourceCare = ReturnType<typeof useSource>;

/** What an owner can do with a service, one thing at a time. `onChange` is told what the server answers. */
export function useSource({ service }: FeedSource, onChange: (source: FeedSource) => void) {
  const api = useFeedsApi();
  const toast = useToast();
  const { busy, run } = useBusy();
  /** The server tells the whole address only once, when it makes one. We forget it with the card. */
  const [freshUrl, setFreshUrl] = useState<string>();
  const name = FEED_NAME[service];

  // The order matters: a refused call throws before the other steps, so the list stays as it was,
  // no success is claimed, and `done` doesn't clear the field.
  const act = (call: () => Promise<FeedSource>, said: string, done?: () => void) =>
    run(async () => {
      onChange(await call());
      toast.show(said);
      done?.();
    });

  const makeUrl = () =>
    run(async () => {
      // The address is split off here, so that the source passed to `onChange` goes into the
      // shared list without it.
      const { webhookUrl, ...source } = await api.makeUrl(service);
      onChange(source);
      setFreshUrl(webhookUrl);
    });

  const remove = () => {
    // The card stays on screen after a removal, and a URL still held would keep its setup controls
    // open.
    setFreshUrl(undefined);
    act(() => api.remove(service), `${name} removed`);
  };

  return {
    busy,
    freshUrl,
    makeUrl,
    // Only a replacement asks first; the first URL is made straight away, as it cuts nothing off.
    askForNewUrl: () =>
      askAlert({
        title: `A new ${name} URL?`,
        message: `The old one stops working: paste the new one in ${name}.`,
        buttons: [
          { text: 'Cancel', style: 'cancel' },
          { text: 'New URL', onPress: makeUrl },
        ],
      }),
    saveSecret: (secret: string, done: () => void) =>
      act(() => api.update(service, { secret }), 'Secret saved', done),
    saveToken: (token: string, done: () => void) =>
      act(() => api.update(service, { token }), 'Token saved', done),
    setEnabled: (enabled: boolean) =>
      act(() => api.update(service, { enabled }), postingToast(name, enabled)),
    askToRemoveToken: () =>
      askAlert({
        title: 'Remove the token?',
        message: `Buttons on ${name} messages stop working until a new one is saved.`,
        buttons: [
          { text: 'Cancel', style: 'cancel' },
          {
            text: 'Remove',
            style: 'destructive',
            onPress: () => act(() => api.update(service, { token: '' }), 'Token removed'),
          },
        ],
      }),
    askToRemove: () =>
      askAlert({
        title: `Remove ${name}?`,
        message: 'Its URL and secret go, so nothing more arrives. Rooms keep what they follow.',
        buttons: [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Remove', style: 'destructive', onPress: remove },
        ],
      }),
  };
}
