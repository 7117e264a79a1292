import { computed, onBeforeMount, onScopeDispose, shallowRef, watch, type Ref } from 'vue'
import {
  createRouter,
  createWebHashHistory,
  type RouteLocation,
  type RouteRecordRaw,
  type Router,
} from 'vue-router'
import { isInstalled } from '@/device/facts'
import { holdEntries, mayLeave, type Entries } from './entries'
import { Handled, hasLeftScreen } from './failures'
import { cancelQuestions } from './feedback'
import { placeNote, turnToPlace } from './handover'
import { guardPlace, holdPlace } from './place'
import type { Route } from './route'
import { forgetUnanswered } from './service'
import { noteShift } from './shift'
import { userData } from './user'
import { stopReads } from './visit'

let router: Router

/** The route on show. A new record at every match, also of the same route. */
export const currentMatch = shallowRef<{ name: string; args: unknown }>()

/** The hash on show, "#" included, and the one before it; null until there is one. */
export const currentURL = shallowRef<string | null>(null)
export const previousURL = shallowRef<string | null>(null)

/** The addresses of the history by their position, as far as this page has met them. */
const trail: (string | undefined)[] = []
const position = () => Number(router.options.history.state.position)
/** That of the first entry that the browser still has: it keeps no more than fifty. */
let oldestPosition = 0
const addressBehind = () =>
  position() > oldestPosition
    ? ((router.options.history.state.back as string | null) ?? undefined)
    : undefined
let shownPosition = 0

/** False on the first screen of a visit. */
export const hasWayBack = computed(() => !!currentMatch.value && !!addressBehind())

/** The screens between the one on show and the one that Back or Forward is leading to. */
function passedScreens() {
  const [first, last] = [shownPosition, position()].sort((one, other) => one - other) as [number, number]
  return trail.slice(first + 1, last).flatMap((path) => (path ? String(router.resolve(path).name) : []))
}

const isAddressOf = (routes: readonly Route[], path: string | undefined) =>
  !!path && routes.some(({ name }) => name === router.resolve(path).name)

/** Whether the screen before this one was one of these. What the screen itself still holds may be another place's. */
export const follows = (...routes: Route[]) => isAddressOf(routes, previousURL.value?.slice(1))

/** What each screen has shown last. */
const lastPlaces = new Map<unknown, object>()
let isAsLeft = false

/** Whether the user is back from one of these, and finds the screen as he left it there: it has shown nothing else since. */
export const cameFrom = (...routes: Route[]) => isAsLeft && follows(...routes)

export const mayOpen = (route: Route) => route.isFor?.(userData.value) ?? true

export function createNavigation(routes: Route[]): Router {
  const records = routes.map(
    ({ name, pattern, screen }) => ({ name, path: pattern, component: screen }) as RouteRecordRaw,
  )
  guardPlace()
  router = createRouter({
    history: createWebHashHistory(),
    routes: [...records, { path: '/:unknown(.*)*', component: {} }],
  })
  countTypedAddresses()
  const isReturn = noteReturns()
  if (isInstalled()) ignorePhoneBackButton()

  // Before anything is asked: the router undoes a typed address that leads on only if a guard led on from it.
  router.beforeEach(({ name, params }) => {
    const route = routes.find((one) => one.name === name)
    // The browser has made a typed address an entry. Left there, it would lead each Back on again.
    const replace = position() !== shownPosition
    if (!route || !mayOpen(route)) return { name: 'Menu', replace }
    return !route.leadsTo || { name: route.leadsTo, params, replace }
  })
  // After the guard that ignores the phone's button, so that a press of it asks nothing.
  router.beforeEach(async (to, from) => {
    // What is being typed counts once its field is left, which the browser's own Back doesn't do.
    // A box that has just opened keeps its focus, or Enter would not answer it.
    const field = document.activeElement
    if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) field.blur()
    const returnToPlace = holdPlace()
    return mayLeave(String(from.name), [...passedScreens(), String(to.name)]).finally(returnToPlace)
  })
  router.beforeResolve(stopReads)
  router.afterEach((to, from, failure) => {
    if (failure) return
    const place = turnToPlace(position(), !isReturn(to))
    isAsLeft = lastPlaces.get(to.name) === place
    lastPlaces.set(to.name, place)
    forgetUnanswered()
    cancelQuestions(hasLeftScreen())
    shownPosition = position()
    oldestPosition = Math.max(oldestPosition, position() - history.length + 1)
    trail[position()] = to.fullPath
    trail[position() - 1] = addressBehind()
    previousURL.value = currentURL.value
    currentURL.value = `#${to.fullPath}`
    currentMatch.value = { name: String(to.name), args: to.params }
    noteShift()
  })
  return router
}

/** The router gives an address that was typed by hand the place of the entry before it. It has the next one. */
function countTypedAddresses() {
  const { history: entries } = router.options
  entries.listen((to, from, { delta }) => {
    // The browser itself puts the same address in the place of the entry.
    if (delta || to === from) return
    history.replaceState(Object.assign(entries.state, { position: position() + 1, back: from }), '')
  })
}

/** What it gives tells whether Back or Forward led there, and not a new step. */
function noteReturns() {
  const returns = new WeakSet<RouteLocation>()
  let isStepping = false
  // An address that was typed by hand is no step.
  router.options.history.listen((_to, _from, { delta }) => void (isStepping = delta !== 0))
  router.beforeEach((to) => {
    if (isStepping) returns.add(to)
    isStepping = false
  })
  return (to: RouteLocation) => returns.has(to)
}

let isOwnStepBack = false

/** The phone's button is pressed by accident too easily to let it throw away a half-filled form. */
function ignorePhoneBackButton() {
  let isPhoneStepBack = false
  router.options.history.listen((_to, _from, { delta }) => {
    isPhoneStepBack = delta < 0 && !isOwnStepBack
    isOwnStepBack = false
  })
  router.beforeEach(() => {
    const isAllowed = !isPhoneStepBack
    isPhoneStepBack = false
    return isAllowed
  })
}

type ArgumentList<Args> = unknown extends Args ? [] : object extends Args ? [args?: Args] : [args: Args]

const locationOf = ({ name }: Route, args: unknown) => ({
  name,
  params: (args ?? {}) as Record<string, string>,
})

export async function navTo<Args>(route: Route<Args>, ...[args]: ArgumentList<NoInfer<Args>>) {
  await router.push(locationOf(route, args))
}

/** Like `navTo`, for a screen that going back must not return to. */
export async function replaceWith<Args>(route: Route<Args>, ...[args]: ArgumentList<NoInfer<Args>>) {
  await router.replace(locationOf(route, args))
}

export async function goToMenu() {
  await router.push({ name: 'Menu' })
}

export async function goToAllFunctions() {
  await router.push({ name: 'home' })
}

/** One step back; from the first screen of a visit, to `home`. */
export function goBack() {
  if (!addressBehind()) return void router.replace({ name: 'home' })
  stepBack(1)
}

function stepBack(count: number) {
  isOwnStepBack = true
  router.go(-count)
}

/** Back to the last visit of a screen from which this one was reached, past those in between. */
export function goBackTo(route: Route) {
  const last = trail.slice(0, position()).findLastIndex((path) => isAddressOf([route], path))
  if (last < 0) return goBack()
  stepBack(position() - last)
}

/**
 * Leaves a finished screen for a list, so that going back meets neither that screen, nor the `steps` that
 * led to it, nor the list a second time.
 */
export async function returnTo(route: Route, steps: readonly Route[] = []) {
  const behind = (count: number) => trail[position() - count]
  let count = 0
  while (isAddressOf(steps, behind(count + 1))) count++
  if (behind(count + 1) === router.resolve(locationOf(route, {})).fullPath) return stepBack(count + 1)
  if (count) await rewindUnseen(count)
  return replaceWith(route)
}

/** Goes back without opening the screen that lies there. */
const rewindUnseen = (count: number) =>
  new Promise((resolve) => {
    addEventListener('popstate', resolve, { once: true })
    router.options.history.go(-count, false)
  })

/** For a screen that can't do without a hand-over: gives it, or goes one step back and stops the handler. */
export function orGoBack<T>(handedOver: T | null | undefined): T {
  if (handedOver != null) return handedOver
  goBack()
  throw new Handled('Opened without its hand-over')
}

/**
 * Runs `enter` at each match of the route, before the screen is drawn. A screen lives on between
 * visits, so this is where it resets what belongs to the last one, then loads.
 */
export function onRouteMatched<Args>(route: Route<Args>, enter: (args: Args) => unknown) {
  onBeforeMount(() => {
    watch(currentMatch, (match) => match?.name === route.name && enter(match.args as Args), {
      immediate: true,
    })
  })
}

/** For a search or another choice that begins afresh at each new visit. Whoever comes back finds it as he left it. */
export function keepAtPlace<Args, T>(route: Route<Args>, choice: Ref<T>) {
  const first = choice.value
  const left = placeNote<T>()
  watch(choice, left.set, { flush: 'sync' })
  onRouteMatched(route, () => (choice.value = left.value ?? first))
}

/**
 * For what a screen holds that is stored nowhere yet: asks before the user leaves its `flow` by any way. Going on
 * within the flow, which begins with the screen that holds it, asks nothing.
 */
export function askBeforeLeaving(flow: Route | readonly Route[], entries: Entries) {
  const screens = [flow].flat().map(({ name }) => name)
  // A screen that was left still holds what the user has given up, until it is opened again.
  const isFilled = () => screens.includes(currentMatch.value?.name ?? '') && entries.isFilled()
  onScopeDispose(holdEntries({ ...entries, isFilled }, screens))
}

/** For a wait that leaving doesn't stop, as for a message or the device: call it before. What it gives tells afterwards whether the user is still on that visit to the screen. */
export function noteVisit() {
  const visit = currentMatch.value
  return () => currentMatch.value === visit
}
