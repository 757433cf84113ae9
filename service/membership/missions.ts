/*
 * Lists the missions of the content and takes a member's screenshot as proof of one. Each member
 * has a map from a mission's index to the proof, where `submit` puts a pending proof before it
 * hands it in. The callback given to `handIn` turns that same object to rewarded, grants the
 * reward and announces it, so records built from the map afterwards show the new state.
 */
import type { Redirect } from '../../src/store/records/common';
import type { MissionRecord } from '../../src/store/records/mission';
import { content, type OpenContent } from '../content';
import { announce } from '../notices';
import { handIn } from '../reviews';
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import { link, picture } from '../show';
import { getOrMake, type Member, type World } from '../world';
import { missionForm } from './forms';
import { grant } from './rewards';

interface MissionContent {
  slug: string;
  title: string;
  text: string;
  reward: string;
  cover: string;
  /**
   * The count to start from. `missionRecord` adds the rewarded proofs that have an image, so 120
   * and 2 of them give 122. Sample proofs are made without an image and don't add to it.
   */
  rewarded: number;
  /** A step can open the member's flyer, the share dialog, or a page of the app. */
  steps: { text: string; open?: 'flyer' | 'share' | OpenContent }[];
  state: MissionRecord['status'] | null;
  state_text?: string;
}

const missions = content.service.missions as MissionContent[];
/**
 * Ids are this number plus the index in `missions`, and proofs are kept by that index, so the
 * order of the content matters: 92003 is the third mission.
 */
const FIRST_ID = 92001;

/** What a member has sent for a mission. */
interface Proof {
  status: NonNullable<MissionRecord['status']>;
  text: string;
  image?: string;
}

/** The states in the sample content belong to the first sample member. */
function sampleProofs(world: World) {
  // Takes the index from the whole list. Filtering first would shift it and tie a proof to the
  // wrong mission.
  const first = missions.flatMap(({ state, state_text = '' }, index): [number, Proof][] =>
    state ? [[index, { status: state, text: state_text }]] : [],
  );
  return new Map([[world.member('lin-zhixia'), new Map(first)]]);
}

const proofsOf = (world: World, member: Member) =>
  getOrMake(world.table(sampleProofs), member, () => new Map());

/** Returns the missions that the member can still do. */
export const openMissions = (world: World, member: Member) =>
  missions.filter((_, index) => {
    // Of 5 missions with one pending and one rejected, 4 count as open, as a rejected one can be
    // sent again.
    const status = proofsOf(world, member).get(index)?.status;
    return !status || status === 'rejected';
  }).length;

function stepLink(world: World, open: MissionContent['steps'][number]['open']): Redirect {
  if (open === 'flyer') return { check_kinmora_card: true };
  if (open === 'share') return { check_kinmora_web: true };
  return link(world, open ?? {});
}

function missionRecord(call: Call, index: number): MissionRecord {
  const { world } = call;
  const mission = missions[index]!;
  const proof = proofsOf(world, call.member()).get(index);
  return {
    id: FIRST_ID + index,
    cover: picture(call, 'missions', mission.cover),
    title: mission.title,
    description: mission.text,
    total_rewarded: mission.rewarded + rewarded(world, index),
    status: proof?.status,
    reward_icon: picture(call, 'shortcuts', mission.reward.startsWith('VIP') ? 'crown' : 'hand-heart'),
    reward_title: mission.reward,
    reward_instructions: mission.steps.map(({ text, open }) => ({
      text,
      action: open && {
        text: open === 'flyer' ? '看看海报' : open === 'share' ? '去分享' : '去看看',
        redirect: stepLink(world, open),
      },
    })),
    user_data: proof && {
      user_image: proof.image ?? picture(call, 'photos', 'whiteboard'),
      status_description: proof.text,
    },
  };
}

/** Returns how many members have been rewarded since the start of the service. */
const rewarded = (world: World, index: number) =>
  [...world.table(sampleProofs).values()].filter(
    (proofs) => proofs.get(index)?.image && proofs.get(index)?.status === 'rewarded',
  ).length;

function missionIndex({ params }: Call) {
  const index = Number(params.id) - FIRST_ID;
  // An id out of range finds no mission, and neither does one that isn't a number, which gives
  // NaN. Both have to end here, as the callers use the index unchecked.
  orNotFound(missions[index], '任务');
  return index;
}

function submit(call: Call<{ image: string }>) {
  const { world, body, once } = call;
  const me = call.member();
  const index = missionIndex(call);
  const { title, reward } = missions[index]!;
  const proofs = proofsOf(world, me);
  if (!body.image) throw new Refusal(422, { error: '请先上传截图' });
  const proof = once(() => {
    const status = proofs.get(index)?.status;
    // After a rejection a new proof replaces the old one; a pending or rewarded one stays.
    if (status && status !== 'rejected') throw new Refusal(422, { info: '截图已经提交过了' });
    const proof: Proof = { status: 'pending', text: '已经收到截图，马上就看' };
    proofs.set(index, proof);
    return proof;
  });
  proof.image = body.image;
  // Handing in a proof that is already rewarded would grant the reward again.
  if (proof.status === 'pending')
    handIn(world, proof, () => {
      // Changes the proof in place, since the map holds this object. Its image stays, which
      // `rewarded` needs in order to count it.
      Object.assign(proof, { status: 'rewarded', text: '谢谢你，奖励已经发放' });
      // If `grant` doesn't report success, the message says that staff will get in touch about the
      // reward.
      const news = grant(world, me, reward) ? `${reward}已经送到` : `工作人员会联系你，安排${reward}`;
      announce(world, me, '任务奖励', `“${title}”已经完成，${news}。`, { check_tasks: true });
    });
  return { data: missionRecord(call, index) };
}

export const missionRoutes: Routes = {
  'GET /tasks': (call) => ({ data: missions.map((_, index) => missionRecord(call, index)) }),
  'GET /tasks/:id': (call) => ({ data: missionRecord(call, missionIndex(call)) }),
  'POST /tasks/:id/submit': withBody(missionForm, submit),
};
