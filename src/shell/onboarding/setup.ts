import { router } from 'expo-router';
import { useMemo, useState } from 'react';
import { useCreateWorkspace } from '#/account/join/useCreateWorkspace';
import type { Gateway, Me, Member } from '#/core/records/workspace';
import { createApi } from '#/core/server/api';
import type { Account } from '#/core/session/accounts';
import { type Onboarding, useSession } from '#/core/session/context';
import { useBusy } from '#/ui/busy';
import { useWayBack } from '../wayBack';
import type { StarterAgent } from './starters';

export const STEPS = ['name', 'workspace', 'teammates', 'computer', 'agent', 'try'] as const;

export type Step = (typeof STEPS)[number];

/** What was typed, chosen and made on the way. It outlives each step, so that going back shows it again. */
interface Answers {
  name: string;
  title: string;
  way: 'join' | 'create' | null;
  inviteCode: string;
  workspaceName: string;
  /** The person's record in the workspace that is being set up. */
  me: Me | null;
  emails: string[];
  /** The lines that connect a computer, once they were asked for. */
  commands: string[] | null;
  computer: Gateway | null;
  starter: StarterAgent | null;
  agent: Member | null;
}

export type Setup = ReturnType<typeof useSetup>;

export function useSetup(account: Account, { from }: Onboarding) {
  const session = useSession();
  const first: Step = from === 'workspace' ? 'workspace' : 'name';
  const [step, setStep] = useState<Step>(first);
  const [answers, setAnswers] = useState<Answers>(() => ({
    name: session.me?.user.name ?? '',
    title: '',
    way: null,
    inviteCode: '',
    workspaceName: '',
    me: session.me?.workspace ? session.me : null,
    emails: ['', ''],
    commands: null,
    computer: null,
    starter: null,
    agent: null,
  }));
  const [error, setError] = useState<string>();
  const { busy, run } = useBusy(setError);

  const createWorkspace = useCreateWorkspace();

  const { server, token } = account;
  const workspace = answers.me?.workspace ?? null;
  const workspaceId = workspace?.id ?? null;
  // Each new client would start the wait for a computer over, so this one is kept.
  const api = useMemo(() => createApi(server, token, workspaceId), [server, token, workspaceId]);

  function go(next: Step) {
    setError(undefined);
    setStep(next);
  }

  const place = STEPS.indexOf(step);
  const before = step !== first && !(step === 'teammates' && workspace) ? STEPS[place - 1] : undefined;
  const wayBack = useWayBack();
  const back = before ? () => go(before) : step === first ? wayBack : undefined;

  return {
    server,
    session,
    workspace,
    /** The client for the workspace that is being set up. */
    api,
    createWorkspace,
    answers,
    /** Changes answers, and takes away the error, which was about the old ones. */
    change(changes: Partial<Answers>) {
      setError(undefined);
      setAnswers((current) => ({ ...current, ...changes }));
    },
    step,
    place,
    go,
    /**
     * A step back, or from the first one to another workspace of the person's. Does nothing during a request.
     */
    back: back && (() => busy || back()),
    /** Runs what a step asks for. If that fails, the step stays and shows the reason. */
    run,
    busy,
    error,

    /** Opens the app, at a room when there is one to show. */
    finish(roomId?: string) {
      session.finishOnboarding(workspaceId);
      router.dismissTo('/home');
      if (roomId) router.push(`/room/${roomId}`);
    },
  };
}
