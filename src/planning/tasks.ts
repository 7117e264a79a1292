import { roleChoiceName } from '@/core/roles'
import type { Route } from '@/core/route'
import { inOneLine } from '@/core/text'
import { userData } from '@/core/user'
import {
  MY_PENDING,
  useRequestLists,
  type Captions,
  type RequestLine,
  type RequestListsState,
  type RequestView,
  type RowsByList,
} from '@/ui/workflows/requestLists'
import {
  getLocationType,
  levelCaption,
  levelsFrom,
  mayDecideAt,
  ownRoleOf,
  type Acting,
  type LevelChoice,
  type LocationType,
  type RoleEntry,
} from './acting'
import { askLevel, askRole } from './questions'
import { withDeviceWord, type PlanOnDevice } from './whichPlan'

export const TASK_LISTS = {
  MyPending: MY_PENDING,
  InProgress: 'In Progress',
  Completed: 'Completed',
  Error: 'Error',
}

/** What a press on a task, or on the start button, finds on the screen. */
export interface Shown<Reply> {
  acting: Acting
  /** Nothing while the lists are unread, or are those of `readOffline`. */
  reply: Reply | undefined
}

interface OfMonth {
  Month: string
  Year: string
}

export interface TasksDescription<
  Key extends string,
  Row extends OfMonth,
  Reply extends RowsByList<Key, Row>,
> {
  route: Route
  title: string
  lists: Record<Key, string>
  read(acting: Acting): Promise<Reply>
  /** The plans that the device has. On those with changes, a line has the device's word. */
  devicePlans?(acting: Acting): Promise<PlanOnDevice[]>
  /** What the device can list without a connection. */
  readOffline?(acting: Acting, onDevice: PlanOnDevice[]): Promise<RowsByList<NoInfer<Key>, Row>>
  lineOf(row: Row, list: NoInfer<Key>): RequestLine
  /** Whether a task waits for him; `mayDecideAt` when absent. */
  mayDecide?(acting: Acting): boolean
  open(row: Row, list: NoInfer<Key>, shown: Shown<Reply>): unknown
  /** Runs at each arrival, before anything is asked or read. */
  onArrival?(): void
  /** Of several roles, one that is taken without a question. */
  roleWithoutAsking?(roles: RoleEntry[]): RoleEntry | undefined
  /** Role and location are asked for once: what was chosen last stands at later visits. */
  keepsRole?: boolean
  /** The level at which a role's lists open; `getLocationType` when absent. */
  levelOf?(role: string): LocationType
  /** A step after the role, such as the choice of a location. */
  afterRole?(acting: Acting): Promise<Acting>
  /** The level dialog's entries: the role's own level and those below when absent. None hides the button. */
  levelsOf?(acting: Acting): LevelChoice[]
  start?: { label: string; isFor?(acting: Acting): boolean; run(shown: Shown<Reply>): Promise<unknown> }
}

export interface TaskView<Key extends string, Row> extends RequestView<Key, Row> {
  acting: Acting
}

export interface Tasks<Key extends string, Row, Reply = unknown> extends Shown<Reply> {
  lists: RequestListsState<Key, Row, TaskView<Key, Row>>
  hasRoleChoice: boolean
  hasLevelChoice: boolean
  startLabel: string | undefined
  /** Reads the lists of another role or location. */
  actAs(acting: Acting): Promise<void>
  chooseRole(): Promise<void>
  chooseLevel(): Promise<void>
  start(): Promise<void>
}

/**
 * The state behind `TaskSummary`. A user with several roles is asked for one, unless he comes back to its lists or the
 * screen `keepsRole`.
 */
export function useTasks<Key extends string, Row extends OfMonth, Reply extends RowsByList<Key, Row>>(
  description: TasksDescription<Key, Row, Reply>,
): Tasks<Key, Row, Reply> {
  const { route, title, levelOf = getLocationType, start, readOffline } = description
  const replies = new WeakSet<object>()
  let onDevice: PlanOnDevice[] = []
  let last: Acting | undefined

  async function readDevicePlans(acting: Acting) {
    onDevice = (await description.devicePlans?.(acting)) ?? []
  }

  const viewOf = (acting: Acting): TaskView<Key, Row> => ({
    acting,
    title,
    subtitle: inOneLine(roleChoiceName(acting.role), acting.location?.Title, levelCaption(acting.level)),
    lists: description.lists as Captions<Key>,
    async read() {
      await readDevicePlans(acting)
      const reply = await description.read(acting)
      replies.add(reply)
      return reply
    },
    readOffline:
      readOffline &&
      (async () => {
        await readDevicePlans(acting)
        return readOffline(acting, onDevice)
      }),
  })

  const actingAs = ({ Role, Locations }: RoleEntry): Acting => ({
    role: Role,
    locations: Locations,
    level: levelOf(Role),
  })
  const settled = async (role: RoleEntry) => description.afterRole?.(actingAs(role)) ?? actingAs(role)

  /** Another visit begins at the role's own level, where its tasks wait for him. */
  function actingAgain(acting: Acting): Acting {
    const level = levelOf(acting.role)
    return { ...acting, level, levelAtChoice: level }
  }

  const roles = () => userData.value.OtherRoleLoc
  const givenRole = () =>
    roles().length > 1 ? description.roleWithoutAsking?.(roles()) : ownRoleOf(userData.value)

  const lists: Tasks<Key, Row>['lists'] = useRequestLists<Key, Row, TaskView<Key, Row>>({
    route,
    view: viewOf(actingAs(ownRoleOf(userData.value))),
    async viewOnArrival(left) {
      description.onArrival?.()
      if (left) return left
      if (last && description.keepsRole) return viewOf(actingAgain(last))
      last = await settled(givenRole() ?? (await askRole(roles())) ?? ownRoleOf(userData.value))
      return viewOf(last)
    },
    lineOf(row, list) {
      const line = withDeviceWord(description.lineOf(row, list), row, onDevice)
      const { level, role } = tasks.acting
      return { ...line, isOthersTurn: !(description.mayDecide?.(tasks.acting) ?? mayDecideAt(level, role)) }
    },
    open: (row, list) => description.open(row, list, tasks),
  })

  const levels = (acting: Acting) => description.levelsOf?.(acting) ?? levelsFrom(levelOf(acting.role))

  const tasks: Tasks<Key, Row, Reply> = {
    lists,
    get acting() {
      return lists.view.acting
    },
    get reply() {
      return lists.reply && replies.has(lists.reply) ? (lists.reply as Reply) : undefined
    },
    get hasRoleChoice() {
      return !givenRole()
    },
    get hasLevelChoice() {
      return levels(tasks.acting).length > 0
    },
    get startLabel() {
      return (start?.isFor?.(tasks.acting) ?? true) ? start?.label : undefined
    },
    actAs(acting) {
      last = acting
      return lists.show(viewOf(acting))
    },
    async chooseRole() {
      const role = await askRole(roles())
      if (role) await tasks.actAs(await settled(role))
    },
    async chooseLevel() {
      const level = await askLevel(levels(tasks.acting), tasks.acting.level)
      if (level) await lists.show(viewOf({ ...tasks.acting, level }))
    },
    start: async () => void (await start?.run(tasks)),
  }
  return tasks
}
