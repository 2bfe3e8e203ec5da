/**
 * Holds the release room's talk as one script, from 19 workdays ago to "unread". Dated sections
 * use times of day, the last two use offsets before now, and times rise within each. Indented
 * lines answer the unindented one above. A message of several lines goes on with an indented bar:
 * the bar alone is an empty line, and a table row has a second bar of its own, as in scout's list
 * of ferry lines. Agents such as mason speak under their handles like people do. Backticks inside
 * are written with a backslash, because a bare one would end the literal.
 */
export const RELEASE = `
== 19 workdays ago
09:30 ana: This room is for 3.0 and nothing else. Three things make it a release: tickets that work offline, delay notices, one timetable per harbour. Everything else can wait. {pin ana} {👍 ben cleo emi hugo jonas kemi}
09:41 ben: The timetable service is ready for that. The old one stays up until the last phone has moved.
09:44 emi: Android needs about ten days for the offline part. The QR codes are the easy bit, refunds while offline are not.
  09:50 ben: Refuse refunds offline, queue everything else?
  09:52 emi: That's what I'd do. Money needs a network.
  09:53 ana: Agreed. We say so on the button.
== 16 workdays ago
10:12 cleo: First screens for the harbour view. The next boat is always the biggest thing on the page, also when it's late. {file harbour-screen.png} {❤️ ana greta} {👍 emi hugo}
  10:20 greta: Can the delay stand before the time? People read the time and stop reading.
  10:26 cleo: Yes! Turned around in the next one.
10:48 hugo: The web version can use the same layout, I only need it at 360 points wide as well.
== 13 workdays ago
09:20 kemi: Test plan in one sentence: airplane mode, then everything you'd do on a boat. I found four ways to lose a return ticket.
  09:24 emi: Four?!
  09:25 kemi: Three, if you don't turn the phone upside down.
  09:40 emi: Two are fixed. The upside-down one is an old friend.
11:05 ana: @scout which ferry lines still check tickets by eye, without a scanner?
  11:07 scout: Of the ten lines that use Tidetable, three check by eye:
  |
  | | Line | How | Scanner planned |
  | |---|---|---|
  | | Saltholm Ferries | colour of the day | next spring |
  | | Gull Rock | the captain knows everybody | no |
  | | Norvik Line | stamp on paper | yes, this winter |
  |
  | So the ticket needs something that can be read without a scanner: the colour of the day, large.
  11:12 cleo: "The captain knows everybody" is the best sign-in I've heard of.
  11:13 ana: Colour of the day goes on the ticket, then.
== 10 workdays ago
09:50 ben: Delay notices are live on staging. A captain presses one button, every passenger of that boat knows within a minute. Yesterday's record: 14 seconds. {🎉 ana cleo emi greta hugo kemi mira}
10:02 jonas: I'd like to see that with 5,000 phones at once before I sleep well.
  10:15 farid: I can replay the storm weekend of last year. That was 7,200 in ten minutes.
  10:16 jonas: Perfect. Terrible, but perfect.
15:30 farid: Storm weekend replayed: slowest notice 48 seconds, nothing lost. {file load-chart.png} {👍 ben jonas ana}
== 8 workdays ago
11:20 ben: @mason the timetable test fails on the night of the clock change, can you see why?
  11:26 mason: It's the 02:30 boat. The test builds the departure from local hours, and on that night 02:30 exists twice. The service itself is right: it stores UTC.
  |
  | I changed the test to build its times in UTC and added the second 02:30 as a case of its own. \`npm test\` is green. The pull request is [#412](https://git.harbor.example/tidetable/pull/412).
  11:31 ben: Two boats at the same time, an hour apart. I love this job. {😂 emi jonas kemi}
  11:40 proof: Reviewed #412: correct. One thing: line 88 still uses \`getHours()\`, which hides the same fault for the spring change.
  11:44 ben: Fixed, merged.
== 6 workdays ago
09:35 emi: Offline tickets are in the Android beta. Please put your phone into airplane mode and try to be annoyed.
09:58 greta: I'm annoyed in a good way: it just works. {❤️ emi}
10:30 kemi: Upside-down ticket: fixed. I have nothing left to complain about before lunch.
14:10 cleo: Dark look for the night boats. Nobody should be blinded at the railing. {file night-ticket.png} {😍 emi hugo greta ines}
== 4 workdays ago
09:25 ana: Release notes, first draft. Shorter is better, kinder is best. {file release-notes-3.0.md}
  09:40 greta: "Mended: return tickets no longer vanish after midnight" will make forty people very happy.
  09:48 ines: Can I have the first line for the poster? It's good.
  09:50 ana: It's yours.
16:05 jonas: Go-live order: Gull Rock first, since there are 90 passengers a day and they all know the captain. Then Saltholm, then everybody.
== 2 workdays ago
10:10 kemi: Everything on the list is green but one: on old phones the QR code dims when the battery saver comes on. {id qr-dims}
  10:14 emi: Seen it. The system turns brightness down after we set it up. I need to ask for it again when the ticket comes to the front.
  10:30 emi: Fix is in the beta.
  11:02 kemi: Confirmed on the oldest phone I own. It's from a drawer.
15:20 ana: Then we have a release. Gull Rock tomorrow, the rest after that. {🚀 ben cleo emi greta hugo jonas kemi}
== 1 workday ago
08:30 jonas: Gull Rock is on 3.0.
08:52 greta: First letter from Gull Rock: "The captain says the app knows him too now." {❤️ ana cleo emi ben kemi}
13:40 farid: 83 of 90 passengers updated, 0 crashes, 0 lost tickets.
16:00 jonas: Saltholm is on 3.0 as well. Quiet.
== today
-5h20 jonas: Norvik is next, unless somebody stops me.
-5h05 ben: Nobody stops you.
-4h40 jonas: @pilot put Norvik on 3.0, please.
  -4h31 pilot: Norvik is on 3.0. 40 phones have it already, and every check is green. {id norvik-done}
-2h50 jonas: @pilot now the other seven lines, one after the other, an hour apart. {id other-lines}
  -2h46 jonas: It waits for my laptop, which is asleep in my bag. I'll wake it when I'm off the boat. {👍 ben}
== unread
-2h25 kemi: Norvik: tickets, refunds, delays all fine. One oddity: the harbour view shows the 13:05 boat twice. {file timetable-twice.png}
  -2h18 ben: That's a real second boat, the small one for bicycles.
  -2h16 kemi: It needs a bicycle on it then.
-1h15 cleo: @ana which bicycle: the serious one or the friendly one? I'd say friendly. {👍 emi kemi} {id which-bicycle}
-38m emi: Norvik's first numbers: 99.96 % without a crash. That's how I like to end my day. {😴 ben} {❤️ cleo kemi}
`;
