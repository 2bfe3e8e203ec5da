/*
 * Chooses the view for a system message by its event name. CARDS is asked first, then NOTES, and
 * an event in neither falls to QuietNote, which shows the message's body. Every view takes the
 * message alone and reads the rest for itself.
 */
import type { ComponentType } from 'react';
import { View } from 'react-native';
import { CrossPostLine } from '#/activity/asks/crossPostLine';
import { OwnerAskLine } from '#/activity/asks/ownerAskLine';
import type { MessageRecord } from '#/core/records/messages';
import { PublicLinkCard } from '#/files/publicLinkCard';
import { CapabilityCard } from './capabilityCard';
import { DigestCard } from './digestCard';
import { FollowupCard } from './followupCard';
import { GuidelineEvent } from './guidelineEvent';
import { HeldKnowledgeEvent } from './heldKnowledgeEvent';
import { AgentNote, ChatDivider, EvaluationDivider, PausedNotice, PeopleNote, QuietNote } from './notes';

type EventView = ComponentType<{ message: MessageRecord }>;

/** Events in which a person can do something: they stand apart from the messages around them. */
const CARDS = new Map<string, EventView>([
  ['capability_request', CapabilityCard],
  ['stand_in_digest', DigestCard],
  ['public_link_request', PublicLinkCard],
  ['followup', FollowupCard],
  ['owner_ask', OwnerAskLine],
  ['cross_post', CrossPostLine],
]);

/**
 * These views bring their own spacing, while those in CARDS get their margins from SystemEvent.
 */
const NOTES = new Map<string, EventView>([
  ['guideline_updated', GuidelineEvent],
  ['responder_changed', GuidelineEvent],
  ['knowledge_held', HeldKnowledgeEvent],
  ['agent_eval', EvaluationDivider],
  ['chat_reset', ChatDivider],
  ['chat_switch', ChatDivider],
  ['chat_paused', PausedNotice],
  ['people_added', PeopleNote],
  ['people_removed', PeopleNote],
  ['person_joined', PeopleNote],
  ['person_left', PeopleNote],
  ['agent_joined', AgentNote],
  ['agent_left', AgentNote],
]);

/** A message by which the workspace records what happened. */
export function SystemEvent({ message }: { message: MessageRecord }) {
  if (!message.system) return null;
  const { event } = message.system;
  // The capital letter matters: JSX would take a lowercase name for a built-in element. The maps
  // hold the same components on each render, so React keeps a view's state when the message is
  // drawn again.
  const Card = CARDS.get(event);
  if (Card) {
    return (
      <View style={{ marginHorizontal: 16, marginVertical: 7 }}>
        <Card message={message} />
      </View>
    );
  }
  const Note = NOTES.get(event) ?? QuietNote;
  return <Note message={message} />;
}
