/**
 * Written talks among a few people and agents, kept as plain text for a script reader. A heading
 * names the day, and each line gives a time, a handle and the words. Days and times run from old
 * to new, as the seed's test expects of every conversation. Today's lines count back from now, so
 * the larger offset comes first: -1h55 before -1h54.
 */
export const ANA_BEN = `
== 12 workdays ago
15:10 ana: Do you have ten minutes for the refund rules?
15:12 ben: In half an hour. I'm in the middle of a clock change.
15:44 ben: Now.
== 5 workdays ago
11:20 ben: Mason could open its own pull requests from next week. Fine with you?
11:26 ana: Yes, as long as a person merges them.
11:27 ben: Always.
== 1 workday ago
17:20 ana: Thank you for the tunnel fix. Greta danced.
17:31 ben: She did. I have no proof, but I'll remember it.
== today
== unread
-1h55 ben: Norvik's stale timetable is the cache on their own wifi. I can work around it from our side, two lines. Today or after the release?
-1h54 ben: I'd say today.
`;

/**
 * Braces hold what isn't spoken: a picture by its file name, or a heart with the handle of whoever
 * gave it. A picture can be a whole message or follow the words, as both of Cleo's show.
 */
export const ANA_CLEO = `
== 10 workdays ago
09:30 cleo: Can I show you something strange? The ticket is more readable when it's a little crooked.
09:41 ana: I don't believe you.
09:42 cleo: {file crooked-ticket.png}
09:45 ana: I hate that you're right.
== 3 workdays ago
14:05 ana: "Today" and "Tomorrow": could tomorrow look like evening?
14:18 cleo: A thin moon. Give me an hour.
15:20 cleo: Moon's in. Test it on your mother. {file tomorrow-moon.png}
== 1 workday ago
10:05 ana: My mother bought the right day. Ship it. {❤️ cleo}
`;

/**
 * The second voice message has no words around it, so a line may consist of braces alone.
 */
export const ANA_GRETA = `
== 8 workdays ago
16:15 greta: Three people asked whether we'd do trains next. I said "one coast at a time".
16:20 ana: Perfect answer.
16:41 greta: Listen to this, it's the bell of the last boat. {voice last-boat.mp3}
16:43 greta: {voice why-the-bell.mp3}
== 2 workdays ago
12:10 greta: Can I have Kemi for an hour tomorrow? I want to answer letters together with somebody who breaks things for a living.
12:14 ana: Take her for two.
`;

/**
 * Ana's last answer refers to something said only in the recording, so the two lines belong
 * together.
 */
export const ANA_MIRA = `
== 4 workdays ago
18:05 mira: Outer Isles is a yes in the heart and a "we'll see" in the head.
18:12 ana: What does the head need?
18:13 mira: One winter without a broken promise.
== 1 workday ago
17:52 mira: {voice boat-home.mp3}
17:58 ana: Then we let them call. Get home well!
`;

/**
 * Only the line under the unread heading is new to the reader; what stands above it counts as
 * read.
 */
export const TESTERS = `
== 7 workdays ago
08:40 ana: The three of us hold the last word on "is it good enough". Agreed?
08:55 kemi: Agreed. I bring the list.
09:10 emi: Agreed. I bring the phones. All eleven.
== 2 workdays ago
11:10 kemi: Everything green. I checked the drawer phone twice.
11:12 emi: The drawer phone is the boss.
== today
== unread
-33m emi: One last thing for today: can I close the beta group? Everybody in it has the real 3.0 now.
`;

/**
 * The latest talk in this file. The seed's test refuses messages in the hours 23 and 0 to 5, so it
 * can't be moved much further into the night.
 */
export const BEN_JONAS = `
== 3 workdays ago
21:40 jonas: Are you awake? The backup ran 4 minutes longer than usual.
21:52 ben: I am now. It's the new index.
21:53 jonas: Good night then.
`;

/**
 * Ana is the only one who speaks here: these are notes to herself.
 */
export const ANA_NOTES = `
== 6 workdays ago
08:12 ana: Ask Luca about the night shift once Outer Isles has signed.
== 1 workday ago
16:48 ana: The friendly bicycle, not the serious one.
19:02 ana: Speech for Friday: short. Thank the captain of Gull Rock.
`;

/** Ana's chat with Scout, an earlier session first. */
export const ANA_SCOUT_EARLIER = `
== 9 workdays ago
10:15 ana: What do other ferry apps call the place where you wait: quay, pier, stop or dock?
10:16 scout: Of 14 apps, 6 say **quay**, 4 **pier**, 3 **stop** and 1 **dock**. Passengers in your interviews say "stop" most of the time, and "quay" when they are lost.
10:19 ana: Then it's "stop" in the list and "quay" on the map.
10:20 scout: That fits how they talk. Two texts in the app still say "pier": the refund letter and the help page on dogs.
`;

/**
 * Lines that begin with a bar carry on the message above them, and a lone bar is an empty line, so
 * the list belongs to Scout's answer of 09:07. Its numbers add up to the ten lines it mentions: 5
 * + 3 + 2. Both days are later than the earlier session, which lies nine workdays back, so the two
 * don't overlap.
 */
export const ANA_SCOUT = `
== 2 workdays ago
09:05 ana: How do small ferry lines announce a cancelled boat today?
09:07 scout: Mostly by hand. Of the ten lines you work with:
|
| - 5 write it on a board at the quay
| - 3 post it on their page, after 25 minutes on average
| - 2 call the harbour café, which tells everyone
|
| The café is the fastest, by the way.
09:11 ana: Of course it is.
== 1 workday ago
15:30 ana: Summarise what Norvik's passengers wrote to us this week, three lines at most.
15:31 scout: They like the delay notices ("finally somebody tells us"). They miss bicycles in the timetable. Two saw yesterday's times until they reloaded.
`;

/** Agents of Ana and Ben asking each other, while both watch. */
export const AGENT_PAIR = `
== 2 workdays ago
11:05 scout: For Ana's question on bicycles: does the timetable know which boats take them?
11:06 mason: Yes, since #418: \`bicycles\` is "yes", "no" or "few". The phone doesn't show it yet.
11:07 scout: Thank you, that answers it.
== today
-2h12 mason: The receipts page loads the map library through the shared footer. Is the footer's map wanted there? I'd ask Ana.
-2h11 scout: Her notes say the footer map is for the front page only.
`;

/**
 * Hugo has no line in it, as the talk is about a surprise for him.
 */
export const BIRTHDAY = `
== 20 workdays ago
12:05 ana: Hugo turns forty on Friday. He thinks nobody knows.
12:09 greta: I know a bakery that does ferries.
12:31 ben: Two decks or three?
12:32 ana: Three. He counts.
== 17 workdays ago
16:40 greta: The ferry arrived in one piece. Hugo didn't.
`;

/**
 * The time at the start of a line places the message; 7:12 and 9:40 within the words are only text
 * and move nothing.
 */
export const NORVIK_VISIT = `
== 14 workdays ago
09:20 mira: Train at 7:12, boat at 9:40. Norvik expects us for lunch.
09:26 luca: I bring the contract, Ana brings the good mood.
09:31 ana: I'll see what's left of it at 7:12.
== 10 workdays ago
19:15 mira: Home. They said "see you in spring". That's Norvik for yes.
`;
