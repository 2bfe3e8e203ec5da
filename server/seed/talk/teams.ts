/**
 * Holds the past of ten conversations as plain text in the notation that playScript reads. A
 * heading sets the day for the lines below it, each line gives a time, a handle and a text, and
 * marks in braces become files, reactions, pins or ids. playScript adds messages in the order
 * written and doesn't sort them, so days and lines have to run from old to new. Every author's
 * handle must be known to the space before a script is played, or say throws.
 */
export const DESIGN = `
== 22 workdays ago
10:05 cleo: I rode the 7:10 boat and asked five people to buy a ticket while standing. Notes are here, they hurt a little. {file interview-notes.md} {pin cleo}
  10:18 ana: "Paper doesn't need bars." I want that on a wall.
  10:21 hugo: In the code it's already a comment.
== 17 workdays ago
11:30 cleo: Three ways to say that a boat is late: red, a word, or moving the whole row. Votes? {👍 emi hugo}
11:34 hugo: The word. Red is for "there is no boat".
11:40 emi: The word, first in the line, so that screen readers say it first too.
11:52 ana: The word it is.
== 11 workdays ago
14:15 cleo: New icon set: fewer lines, rounder corners, the anchor finally looks like an anchor. {😂 emi} {⚓ ana hugo}
14:20 ines: The old one looked like a shopping trolley.
14:22 cleo: It was a shopping trolley. Long story.
== 6 workdays ago
09:45 cleo: Larger text: at the biggest size the ticket used to fall apart. Now the price moves under the name. {file large-text-ticket.png}
  09:52 kemi: My aunt approves. She is the oldest of our testers and the strictest.
== 2 workdays ago
10:40 hugo: The web timetable uses the same colours now. If you see the old teal anywhere, shout.
10:58 cleo: TEAL. On the receipt page, bottom left.
11:03 hugo: Found it. It had been hiding there since 2.1.
== today
-3h40 cleo: Bicycle mark for the small boats, two versions. The friendly one has a basket. {file bicycle-marks.png}
-3h10 cleo: The mail that brings the ticket, as a page. Read it as if you were late. {file ticket-mail.html}
== unread
-1h05 hugo: The basket one. Obviously.
`;

/**
 * The lines with a bare "|" keep the blank lines in proof's list: joined drops truly empty lines,
 * but turns these into line breaks. Backticks are escaped because the script itself is a template
 * literal. Today's lines count back from the newest moment, since a clock time could still lie
 * ahead when the demo starts in the morning. A message without an id mark is numbered by its
 * position, so a line added above shifts it, while msg_review-431 stays the same.
 */
export const ENGINEERING = `
== 23 workdays ago
09:15 jonas: Plan for the week: move the timetables to the new database, one harbour a day, the small ones first.
09:22 ben: I'll watch the queues. @proof please look at the migration in #398 before we start.
  09:29 proof: Two findings in #398:
  |
  | 1. The index is built inside the transaction, which locks \`departures\` for about 40 seconds at Norvik's size. Build it concurrently.
  | 2. \`down()\` drops a column that 2.9 still reads.
  |
  | The rest is fine.
  09:35 jonas: Both true. Thank you, whoever trained this thing.
  09:36 kemi: You're welcome.
== 20 workdays ago
16:10 farid: All ten harbours moved. Reading a day's timetable went from 210 ms to 18 ms. {🚀 ben jonas hugo ana}
16:12 ben: Eighteen! I have slower thoughts.
== 14 workdays ago
10:30 hugo: Can we agree on one way to write times in the API? I found four.
  10:33 ben: ISO 8601 in UTC. Everything else is a local custom.
  10:35 emi: Please. The phone has opinions of its own.
  10:41 hugo: Done, with a lint rule, so it stays done.
== 9 workdays ago
11:10 emi: The Android build takes 9 minutes. Where did 4 of them come from?
  11:12 jonas: The cache was full of last year's pictures. Emptied it.
  11:25 emi: 4:50 now. Thank you!
15:00 ben: @mason please add the step-free mark from the stop list to the timetable answer.
  15:08 mason: Done in [#418](https://git.harbor.example/tidetable/pull/418): every stop carries \`stepFree\`, read from the table below. Three stops have no value yet and send \`null\`, not \`false\`. {file norvik-stops.csv}
  15:12 ben: "null, not false" is exactly right. {👍 mason emi}
== 5 workdays ago
09:40 kemi: The tests run in parallel now: 11 minutes became 3. Two tests turned out to have been friends and shared a file.
09:44 jonas: Separated them?
09:45 kemi: They have their own folders and seem happier.
== 2 workdays ago
14:05 ben: Code freeze for 3.0 from now on. Only fixes with a test that fails without them. {👍 emi hugo jonas kemi}
== 1 workday ago
10:20 farid: The dashboards count offline tickets twice when the phone comes back. I'm on it.
  11:02 farid: Fixed: a ticket has one id for life now, wherever it was opened.
15:40 hugo: @proof please review #431: receipts in the new colours. {id review-431}
== today
-5h40 ben: Thaw starts when all lines are on 3.0. I have a list, and it's long.
-2h50 hugo: @mason can you find out why the receipts page loads the map library? {id receipts-map}
-4m hugo: @proof your disk has room again. Once more, please: #431 {id review-again}
`;

/**
 * The unread heading takes the time of the message before it, here greta's at 16:40 one workday
 * ago, and members start with their read mark there. Writing moves an author's own mark further:
 * ben has read up to -2h58 and greta up to -47m, if they are members. The ids wrong-day and
 * wrong-day-again differ because each becomes a message id of its own.
 */
export const SUPPORT = `
== 20 workdays ago
09:20 greta: The three questions of the week: where's my refund, can I take my dog, why is the boat late. The dog question wins.
09:26 mira: Norvik: dogs yes. Saltholm: dogs yes, on a lead. Gull Rock: "if he likes the captain".
  09:30 greta: I'm writing exactly that into the answer.
== 14 workdays ago
10:50 greta: @scout how many people asked about refunds last month, and what was the main reason?
  10:53 scout: **212 people**, 31 % fewer than the month before. The main reasons:
  |
  | 1. Bought the wrong day (94)
  | 2. The boat was cancelled, and the money hadn't come back after three days (61)
  | 3. Bought twice, since the first ticket didn't show up (38)
  |
  | The third one should go away with offline tickets.
  10:58 greta: That is very good to know. @ana number one sounds like a button in the wrong place. {id wrong-day}
  11:04 ana: It is. "Today" and "Tomorrow" look the same. Cleo and I are on it. {👍 greta}
== 7 workdays ago
13:15 greta: A passenger sent a poem about the 7:10 boat. It rhymes "quay" with "me". {❤️ ana cleo ines mira}
== 3 workdays ago
09:35 kemi: I can reproduce the double purchase: press "Buy" in the tunnel before Saltholm, wait, press again.
  09:41 ben: The second press should find the first order. I'll look today.
  15:20 ben: It does now. In the tunnel and out of it.
== 1 workday ago
16:20 ana: @mason could "Tomorrow" get the evening colour in the day picker? Cleo's moon is in the design. {id wrong-day-again}
16:40 greta: 29 letters today. The lowest since we started counting. {🎉 ana ben cleo emi kemi mira}
== today
== unread
-3h10 greta: Somebody at Norvik sees yesterday's timetable until they pull down. Second one today, so probably not their phone. @ben {id stale-timetable}
  -2h58 ben: Looking. Could be the cache on the harbour's own wifi.
-47m greta: @ana may I promise the school class from Norvik that they can visit the studio? They're eleven years old and have "many suggestions". {😂 cleo mira} {id school-class}
`;

/**
 * The pin mark names who pinned, so jonas pins what ben wrote; without a name it would be the
 * author. The pin gets the time of the message itself. With no unread heading, every member starts
 * with everything read, up to the line at 22:14.
 */
export const INCIDENTS = `
== 11 workdays ago
08:46 jonas: @room Payments are timing out since 08:42. Tickets can be opened, not bought. I'm on it.
08:47 ben: Here as well. The pool of connections is full: 20 of 20.
08:50 greta: I put the notice up: "Buying pauses for a moment, your tickets are safe."
08:52 ben: Raised the pool to 60. The queue is draining.
08:58 jonas: All payments since 08:42 went through on the second try. Nobody was charged twice. {🙏 ana greta luca}
09:30 ben: What happened: a harbour kiosk opened a connection per ticket and never closed it. The log is attached, the fix is out, and there's an alarm at 15 of 20 from now on. {file payment-webhook.log} {pin jonas}
  09:41 ana: Eleven minutes from the first beep to "all fine", and a text that calmed people down. Thank you.
  09:44 luca: I didn't even have time to panic.
== 4 workdays ago
22:14 jonas: Short one: the map tiles were slow for six minutes, their provider restarted something. Nothing to do for us.
`;

/**
 * The number after a video is its length in seconds, so 4 becomes 4000 ms; without it the length
 * would be NaN. A file's id comes from its name, with each run of other characters turned into a
 * hyphen: gull.png becomes file_gull-png. Two names that differ only in such characters would get
 * the same id. Marks are split at spaces, so a file name can't contain one.
 */
export const RANDOM = `
== 22 workdays ago
12:30 hugo: Lunch poll: soup, or soup?
12:31 farid: Soup.
12:32 kemi: The other one.
== 16 workdays ago
17:05 mira: The 17:00 boat had dolphins. Three of them. They didn't have tickets. {file dolphins-maybe.png} {😍 ana cleo emi greta hugo ines}
  17:09 luca: Invoice them.
== 10 workdays ago
15:15 jonas: I found the first version of Tidetable on an old disk. It was a spreadsheet with feelings.
15:20 ana: It had one user, and it was me, and I complained a lot.
== 5 workdays ago
09:55 ines: I'm off for two weeks from tomorrow. The plant on my desk is called Roberto. He likes water and jazz. {🌱 cleo hugo kemi}
10:01 hugo: Roberto and I have an understanding.
== 1 workday ago
12:40 farid: Somebody asked me at lunch what I do. I said "I count boats". It's not wrong.
12:44 cleo: I draw them. We're basically a children's book. {😂 ana ben emi greta hugo kemi mira}
17:25 mira: The last boat home, for everybody who left early. {video crossing.webm 4}
17:40 hugo: I'm emptying my camera. Five pictures of the season, in no order at all. {file quay-at-six.png} {file kiosk.png} {file gull.png} {file queue.png} {file home-again.png}
== today
-3h55 hugo: Roberto report: two new leaves.
`;

/**
 * Only the handle before the first colon decides who wrote a line; later colons, as in "Poster
 * idea for 3.0:", belong to the text. Marks are cut out of the body together with the space before
 * them, so they can stand at the end of a sentence without leaving a gap.
 */
export const MARKETING = `
== 15 workdays ago
10:20 ines: Poster idea for 3.0: a foggy quay, a phone, and "Your ticket doesn't need the internet. Neither does the boat." {file poster-3.0.png} {❤️ ana cleo mira}
  10:31 cleo: I can photograph that on any morning here.
== 8 workdays ago
14:40 ines: The harbours will hang the posters from next Monday. 140 of them, and Gull Rock asked for one "in wood". {file posters-for-print.zip}
14:45 ana: In wood?
14:46 ines: The captain's brother is a carpenter. It's happening.
== 5 workdays ago
16:20 ines: Everything is scheduled while I'm away. @hugo has the passwords, @ana has the last word.
== 2 workdays ago
11:30 hugo: The new front page is up. It loads in under a second on the harbour wifi, which is a small miracle. {file front-page.png} {🚀 ana cleo ben}
`;

/**
 * Replies go one level deep. Only a line without an indent becomes the new root, so mira's 10:15
 * answers her own question from 10:10 and not scout's line, and a deeper indent would change
 * nothing. As scout is an agent, say also hands its message to queuePast.
 */
export const PARTNERS = `
== 12 workdays ago
10:10 mira: Outer Isles want to see a week of numbers from a line of their size. @scout what does Saltholm look like?
  10:12 scout: Saltholm Ferries, last full week: 2,310 tickets, 84 % bought on the phone, 3 complaints. A delay notice reached the passengers after 21 seconds on average.
  10:15 mira: They'll like the three complaints.
== 6 workdays ago
15:05 luca: The contract for Outer Isles is ready. Two pages. I fought for it to be two pages.
== 1 workday ago
09:50 mira: Visiting Outer Isles today. If you don't hear from me, the last boat was full.
`;

/**
 * Days are counted in workdays, so from a Wednesday, nine back is the Thursday of the week before
 * last. The weekdays named in the text don't move with the clock; "Saturday" works because it fits
 * whichever day the line falls on.
 */
export const CYCLING = `
== 9 workdays ago
08:10 farid: Around the fjord on Saturday? 62 km, one café, no hills worth mentioning.
08:12 ben: Your "no hills" had 900 metres last time.
08:13 jonas: In.
== 2 workdays ago
08:20 jonas: Saturday, 09:00, at the old crane. Farid brings the route, I bring a spare tube.
`;

/**
 * Offsets for today should stay below 6h30, the span that momentOf squeezes into a young day. At
 * 10:00 only 2.5 hours have passed since 07:30, so -6h10 shrinks to 370 × 2.5 / 6.5, about 142
 * minutes, and the cake is ordered at about 07:38. A longer offset could land before the working
 * day begins.
 */
export const LEADS = `
== 13 workdays ago
16:10 luca: Ticket fees cover the running costs since last month. For the first time ever. I checked three times. {file ticket-fees.csv} {🎉 ana jonas}
16:15 ana: Let's tell everybody on Friday, with cake.
== 6 workdays ago
10:30 luca: @ledger how much would an eleventh line add in winter?
  10:32 ledger: About **€3,900 a month** from November to March, going by the smallest three lines of last winter. In summer it would be about €11,200.
  10:36 ana: So Outer Isles pays for one more person.
  10:38 jonas: Somebody for nights, please.
== today
-6h10 ana: Cake is ordered. Lemon.
== unread
-1h20 luca: @ledger how did ticket sales at Norvik go since the release? {id norvik-sales}
`;

/**
 * Counted from a weekday, 40 workdays are exactly eight calendar weeks. A misspelled handle among
 * the reactions would be left out silently, whereas one in front of a message stops the seed with
 * an error.
 */
export const OFFSITE = `
== 48 workdays ago
10:00 ana: Spring days on Saltholm: two nights, one house, no laptops after six.
10:12 greta: Who cooks?
10:13 farid: I cook. You've all been warned.
== 45 workdays ago
09:30 luca: House booked, boat booked, and the captain gave us a discount because "you're the app people".
== 40 workdays ago
18:20 cleo: Home again. Best days of the year. {file saltholm-evening.png} {❤️ ana ben emi farid greta hugo jonas luca mira}
`;
